/** What a tasking is, and what a kind of tasking says about itself. The framework knows no kind by name. */

import type { TaskingEnding, TaskingResult, TaskingType } from "../core/campaign/mission-record.js";
import type { Point } from "../core/geometry.js";
import type { WorkUnit } from "../core/time/time-sliced-job.js";
import type { WorldTarget } from "../core/world/world-target.js";

export type { TaskingType };

/** What the wingman is told of one: a ring round a field is handed to her in the same shape. */
export interface Tasking {
  type: TaskingType;
  /** Its units; the wingman may take those that are revealed. */
  units: WorldTarget[];
}

/** The one that runs. Each kind adds what it needs. */
export interface RunningTasking extends Tasking, Point {
  /** Radius of its area round (x, y), world units. */
  r: number;
  /** What decides it: the waypoint leads there once it is found, and to the area's middle until then. */
  key: Readonly<Point>;
  isFound: boolean;
  /** The sector that its news names; null: the one below its point. */
  sector: string | null;

  /** Ticks since the offer, and whether the player has taken it up. */
  ticks: number;
  isAccepted: boolean;
  /** Ticks since the player or his wingman was last near it. */
  alone: number;
  /** Calls that are made once. */
  calls: Set<string>;
}

type OwnFields<Own extends RunningTasking> = Omit<
  Own,
  "isFound" | "sector" | "ticks" | "isAccepted" | "alone" | "calls"
>;

/** A tasking at its offer. */
export function newTasking<Own extends RunningTasking>(
  fields: OwnFields<Own> & Partial<Pick<Own, "isFound" | "sector">>,
): Own {
  const start = { isFound: true, sector: null, ticks: 0, isAccepted: false, alone: 0 };
  return { ...start, calls: new Set<string>(), ...fields } as unknown as Own;
}

/** How a tasking is announced: the banner's lines and Magic's call, from these lines only if any are named. */
export interface Announcement {
  lines: string[];
  event: string;
  ids?: readonly string[];
}

/** How a tasking ends. What is left out is as usual for its result. */
export interface Outcome {
  /** Null: it came to nothing, and nobody speaks of it again. */
  result: Exclude<TaskingResult, "expired"> | null;
  ending?: TaskingEnding;
  /** The banner's lines, its wait and its time, ms. */
  lines: string[];
  bannerAfterMs?: number;
  bannerMs?: number;
  call?: { event: string; speaker?: string; ids?: readonly string[]; afterMs?: number };
}

/** Weapon names with rounds left, aboard the jet and the wingman. */
export type Aboard = ReadonlySet<string>;

/** Part of a search for a place ends with each yield; null: there is none now. */
export type Placing<Own> = Generator<WorkUnit, Own | null, void>;

/** One kind of tasking: a file of its own in `kinds`. */
export interface TaskingKind<Own extends RunningTasking = RunningTasking> {
  type: TaskingType;
  /** In the test menu, on the waypoint list, and over its banners. */
  label: string;
  waypoint: string;
  title: string;
  /** Sectors that must be secured in this mission. */
  rank: number;
  /** It begins at the player's ship: due elsewhere, it waits for the jet's next departure from her or return to her. */
  isAtShip?: true;
  /** Something aboard can win it. */
  isArmed(aboard: Aboard): boolean;
  /** Why there can be none in this theatre at all, and why not just now; null: nothing speaks against it. */
  isAbsent?(): boolean;
  whyNot(): string | null;
  /** Finds a place and brings its units into the world; `isForced`: for a developer, who wants it whatever the odds. */
  place(isForced: boolean): Placing<Own>;
  announce(tasking: Own): Announcement;
  /** What the wingman answers; a plain copy unless named. */
  wingmanCall?: string;
  /** After its offer has been made. */
  begun?(tasking: Own): void;
  /** One tick; the answer is its end, or null while it goes on. */
  tick(tasking: Own): Outcome | null;
  /** A blast of ours among a town's houses, and how many of them it brought down. */
  blast?(tasking: Own, at: Readonly<Point>, fell: number): Outcome | null;
  /** The wingman leaves this target alone: a blast beside it would cost the tasking. */
  isOffLimits?(tasking: Own, target: WorldTarget): boolean;
  /** However it ended. */
  ended?(tasking: Own, result: TaskingResult | null): void;
  /** Nothing in it comes to an end by itself: left alone for long it goes to another flight. */
  canWait?: true;
  /** Its units are the enemy's own: they stay when the tasking expires. */
  hasEnemysOwn?: true;
  /** Shows its marks on the ground, each frame. */
  draw?(tasking: Own): void;
  /** The wingman must look for it first. */
  needsSearch?(tasking: Own): boolean;
}

/** One line of news for the laptop's theatre card: the hint of the next tasking, or how an earlier one ended. */
export interface MissionUpdate {
  kind: "pre" | "won" | "lost";
  type: TaskingType;
  ending?: TaskingEnding;
  sector: string | null;
  /** Days since, at least 1; absent for a hint. */
  ago?: number;
}
