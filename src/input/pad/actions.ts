/** What a gamepad can do in flight: every action in the order in which the setup screen asks for it. */

/** How a control is read: a stick both ways from its middle, a trigger by its travel, a button pressed or not. */
export type ControlKind = "stick" | "analog" | "button";

export const PAD_ACTIONS = [
  {
    key: "steer",
    label: "STEER",
    kind: "stick",
    prompt: "PUSH THE STEERING STICK ALL THE WAY RIGHT, THEN LET GO",
  },
  {
    key: "throttle",
    label: "THROTTLE BACK",
    kind: "analog",
    prompt: "SQUEEZE THE THROTTLE TRIGGER (LT) ALL THE WAY, THEN RELEASE",
  },
  {
    key: "fire",
    label: "FIRE",
    kind: "analog",
    prompt: "SQUEEZE THE FIRE TRIGGER (RT) ALL THE WAY, THEN RELEASE",
  },
  { key: "afterburner", label: "AFTERBURNER", kind: "button", prompt: "PRESS THE AFTERBURNER BUTTON (LB)" },
  { key: "weapon", label: "NEXT WEAPON", kind: "button", prompt: "PRESS THE NEXT-WEAPON BUTTON (RB)" },
  { key: "flares", label: "FLARES", kind: "button", prompt: "PRESS THE FLARES BUTTON (A)" },
  { key: "range", label: "MAP RANGE", kind: "button", prompt: "PRESS THE MAP / RWR RANGE BUTTON (Y)" },
  { key: "waypoint", label: "NEXT WAYPOINT", kind: "button", prompt: "PRESS THE NEXT-WAYPOINT BUTTON (X)" },
  { key: "wingman", label: "WINGMAN MENU", kind: "button", prompt: "PRESS THE WINGMAN MENU BUTTON (B)" },
  { key: "pause", label: "PAUSE", kind: "button", prompt: "PRESS THE PAUSE BUTTON (START / MENU)" },
  {
    key: "evadeX",
    label: "LOOP / ROLL",
    kind: "stick",
    prompt: "PUSH THE RIGHT STICK ALL THE WAY RIGHT, THEN LET GO",
  },
] as const satisfies readonly { key: string; label: string; kind: ControlKind; prompt: string }[];

export type PadAction = (typeof PAD_ACTIONS)[number]["key"];
export type PadActionRow = (typeof PAD_ACTIONS)[number];
