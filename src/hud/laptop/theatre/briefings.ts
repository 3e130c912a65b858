/** What theatre command writes about each mission, and how it words its news. "{dir}" is the way the push runs. */

import type { Mission } from "../../../core/campaign/game-state.js";
import type { TaskingEnding } from "../../../core/campaign/mission-record.js";
import type { TaskingType } from "../../../missions/index.js";

/**
 * One page of text for theatreCardContent(), which sets the parts out in this order: situation,
 * tasking, threat, then the news. The first three pass through its paragraph(), where each "{dir}"
 * becomes the push direction; no other placeholder is filled in there, so a "{sector}" written
 * here would reach the player as it stands.
 */
export interface Briefing {
  /**
   * Stands directly under the welcome line without a label of its own, so it has to read as an
   * opening.
   */
  situation: string;
  /**
   * Goes under the "Tasking" label.
   */
  tasking: string;
  /**
   * Goes under the "Threat" label. Mission 1 uses "{dir}" here: with a push of "north" the
   * resupply "comes by sea from the north at night".
   */
  threat: string;
  /** The enemy force's name in the news. */
  army: string;
}

/**
 * Keyed by every Mission, so the compiler asks for a text when a mission is added. At run time
 * theatreCardContent() still falls back to entry 1 if the game state holds a number that has no
 * entry. The army names are put into news sentences in place of "{army}", after a "the" that the
 * sentence supplies, so they carry no article.
 */
export const MISSIONS: Readonly<Record<Mission, Briefing>> = {
  1: {
    situation:
      "Three weeks ago the Directorate landed troops on the islands south of its coast and declared them Varossan territory. They are building as fast as they can: depots, radar sites, airfields.",
    tasking:
      "Take their military presence apart, sector by sector. Clear an island, then land at its field to secure it. New weapons are released as we advance.",
    threat:
      "Light in the south: logistics, gun trucks, older radar. Their resupply comes by sea from the {dir} at night. Expect heavier SAMs and fighter cover as we close on their coast.",
    army: "Directorate",
  },
  2: {
    situation:
      "Seven weeks after the island ceasefire, two Varossan armies crossed into Vellan and drove west to the sea in four days. They hold a corridor from the border to the coast, and Vellan's ports are cut off.",
    tasking:
      "From Daver, off the west coast, push east field by field and break the corridor. Major Halm of the Vellan army is our liaison.",
    threat:
      "Regulars this time: armour hidden in barns and tree lines, mobile launchers that move every night, and layered air defence, with long-range sites well back.",
    army: "Varossan army",
  },
  3: {
    situation:
      "The corridor is broken, but they have dug in for the winter: trenches, dug-in armour and air defence every few miles, from the hills to the eastern rivers. No ship from here: we fly from the fields.",
    tasking: "Break the winter line. Stennor, the city that anchors it, is the last of it.",
    threat:
      "Drone factories in every major city on their side, turning out small attack drones by the hundred. Your own ZA-42 CCA, a collaborative combat aircraft, flies off your left wing.",
    army: "Varossan army",
  },
  4: {
    situation:
      "Spring. This is the last of it: the north of Vellan, from here to the coast. Sabre is on your wing, and her CCA makes us a flight of four.",
    tasking:
      "Two objectives. The bay and the port at Teska, where their supply comes in by sea. And the border crossing in the far corner, where their last army headquarters and the last factories are.",
    threat:
      "Anti-ship missiles and long-range SAMs along the bay. Clear the sector on the bay and Daver can come in.",
    army: "Varossan army",
  },
};

/** After the last scene. */
export const WAR_IS_OVER: Briefing = {
  situation:
    "It is over. On the first day the Voice of Varossa had no text. She gave her name, and then the weather: it was a fine day, and she had been outside.",
  tasking:
    "None. Daver has a whole deck with nobody on it, any time you are ready. Private Brask has eaten. He is on the train.",
  threat:
    "None. Major Halm has begun a new page. On all the others it says what the bridges carry. On this one it says, to build. Number seven is the first, and it will be stone.",
  army: "Varossan army",
};

/** By kind of tasking: the hint that one is coming, and how it went when won or lost. */
export interface NewsLines {
  /**
   * May be left out, as for csar and retake. updateLines() then skips such an update without
   * counting it towards its limit of lines.
   */
  pre?: string;
  /**
   * Used for a logged result of "success", unless the entry's ending has its own sentence in
   * OTHER_ENDINGS, which is looked up first.
   */
  won: string;
  /**
   * Used for a logged result of "failed". The convoy's line also takes "{dir}", so with a push to
   * the east its gear "may turn up further east".
   */
  lost: string;
}

/**
 * Templates that updateLines() fills in. It knows {sector}, {field}, {army}, {dir}, {when} and
 * {When}; any other name in braces would print as "undefined". {when} becomes "yesterday" or the
 * like inside a sentence, and {When} is the same with a capital, for a sentence that starts with
 * it. {field} brings its own article, "the field at KEY", so don't write one before it. With no
 * sector, {sector} reads "the front", which is why the lines put it after "near", "in" or "over".
 * A tasking type that has no entry makes no news.
 */
export const NEWS: Readonly<Partial<Record<TaskingType, NewsLines>>> = {
  launcher: {
    pre: "A mobile SAM launcher was reported moving near {sector}. It hasn't been found.",
    won: "The launcher reported near {sector} was destroyed {when}.",
    lost: "The launcher near {sector} got a shot off {when}.",
  },
  tst: {
    pre: "Locals report a command group meeting in a town in {sector}. Expect a short-notice tasking.",
    won: "The building in {sector} was hit {when}. The group inside it is out of the picture.",
    lost: "The window on the target in {sector} closed {when}. They have moved on.",
  },
  tanker: {
    pre: "Their fighters have been probing toward our tanker track.",
    won: "Two fighters went for the tanker {when}. Neither made it home.",
    lost: "We lost the tanker {when}. A replacement is on its way.",
  },
  carrier: {
    pre: "Long-range fighters were seen staging toward the coast. Daver is on alert.",
    won: "Fighters made a run at Daver {when}. None got through.",
    lost: "Fighters got close to Daver {when}. The deck was closed for the day.",
  },
  boats: {
    pre: "Fast boats were seen in the inlets near {sector}.",
    won: "Fast boats came at Daver {when}. All were sunk.",
    lost: "A fast boat reached Daver {when}. Damage is light.",
  },
  csar: {
    won: "Hammer Two-One was picked up {when} near {sector}.",
    lost: "We lost Hammer Two-One near {sector} {when}.",
  },
  convoy: {
    pre: "A convoy is forming up near {sector}.",
    won: "The convoy near {sector} was stopped {when}.",
    lost: "The convoy reached {sector} {when}. Its SAM gear may turn up further {dir}.",
  },
  bridge: {
    pre: "Armour has been seen moving up toward the river crossings near {sector}.",
    won: "A bridge near {sector} was dropped {when}, ahead of an armoured column.",
    lost: "An armoured column crossed the river near {sector} {when}.",
  },
  retake: {
    won: "{When} the {army} pushed into {sector} and nearly took the airfield. It held.",
    lost: "The {army} retook {field} {when}. It has to be cleared again.",
  },
  swarm: {
    pre: "There seems to be a small unmanned drone presence over {sector}.",
    won: "A drone swarm was stopped short of {field} {when}.",
    lost: "A drone swarm hit {field} {when}. It was closed for the day.",
  },
};

/** What is written instead of a tasking that was won in another way. */
export const OTHER_ENDINGS: ReadonlyMap<TaskingEnding | undefined, string> = new Map([
  ["column destroyed", "A column bound for a bridge near {sector} was destroyed {when}."],
  ["tanker saved", "An attack on the tanker failed {when}."],
  ["field held", "A drone swarm hit {field} {when}. It stayed open."],
]);
