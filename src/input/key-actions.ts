/** What the keyboard can do in flight: every action with its first key, in the order in which the menu lists them. */

export const KEY_ACTIONS = [
  { key: "left", label: "Steer left", def: "a" },
  { key: "right", label: "Steer right", def: "d" },
  { key: "throttle", label: "Throttle back (hold)", def: "s" },
  { key: "afterburner", label: "Afterburner (toggle)", def: "w" },
  { key: "fire", label: "Fire", def: " " },
  { key: "weapon", label: "Next weapon", def: "e" },
  { key: "flares", label: "Countermeasures", def: "f" },
  { key: "range", label: "Map / RWR range", def: "t" },
  { key: "waypoint", label: "Next waypoint", def: "r" },
  { key: "wingman", label: "Wingman menu", def: "q" },
  { key: "loop", label: "Loop", def: "x" },
  { key: "roll", label: "Snap roll", def: "c" },
] as const;

export type KeyAction = (typeof KEY_ACTIONS)[number]["key"];
