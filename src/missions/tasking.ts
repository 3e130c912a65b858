/** A side mission as other subsystems see it. */

import type { WorldTarget } from "../core/world/world-target.js";

export type TaskingType =
  | "launcher"
  | "tst"
  | "tanker"
  | "carrier"
  | "boats"
  | "csar"
  | "convoy"
  | "bridge"
  | "retake"
  | "swarm"
  | "intruder";

export interface Tasking {
  type: TaskingType;
  /** Its units; the wingman may take those whose `revealed` is set. */
  units: (WorldTarget & { revealed?: boolean })[];
}

/** One line of news for the laptop's theatre card: the hint of the next tasking, or how an earlier one ended. */
export interface MissionUpdate {
  kind: "pre" | "won" | "lost";
  type: TaskingType;
  sector: string | null;
  /** Days since, at least 1; absent for a hint. */
  ago?: number;
}
