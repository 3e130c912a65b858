/** Who speaks in the scenes, as their cards name them. */

import type { Mission } from "../../core/campaign/game-state.js";
import { LAST_MISSION } from "../../core/campaign/mission.js";

export interface Role {
  name: string;
  role: string;
}

const CAST: Readonly<Record<string, Role>> = {
  skipper: { name: "COMMANDER TOBIN STRADE", role: "SKIPPER · SQUADRON CO" },
  intel: { name: "LIEUTENANT COMMANDER NELL ORRICK", role: "INTELLIGENCE" },
  sabre: { name: "LIEUTENANT EDDA MARSH", role: "SABRE · CORRAK TWO" },
  hatch: { name: "ENSIGN EMMET LOWE", role: "HATCH" },
  halm: { name: "MAJOR EMERIC HALM", role: "VELLAN ARMY LIAISON" },
  kaval: { name: "COLONEL OSTEN KAVAL", role: "VAROSSAN DIRECTORATE" },
  voice_of_varossa: { name: "VOICE OF VAROSSA", role: "STATE RADIO" },
};

/** Those whom the squadron only hears over the enemy's radio. */
const BROADCAST: ReadonlySet<string> = new Set(["kaval", "voice_of_varossa"]);

/** He learns at the end of mission 3 that Sabre and he will take turns in her seat. */
const HATCH_SEATED: Role = { name: CAST.hatch.name, role: "HATCH · CORRAK TWO" };

/** Somebody who only looks in has a callsign and no more. */
export function roleOf(speaker: string, mission: Mission): Role {
  if (speaker === "hatch" && mission === LAST_MISSION) return HATCH_SEATED;
  return CAST[speaker] ?? { name: speaker.toUpperCase(), role: "" };
}

export function isBroadcast(speaker: string): boolean {
  return BROADCAST.has(speaker);
}
