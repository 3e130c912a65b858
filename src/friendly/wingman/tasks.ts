/** The one place where her task changes. Only her standing order outlives a task. */

import type { Assignment, SearchPlan, WingmanTask } from "../../core/sortie/wingman.js";
import { wingman } from "../../core/sortie/wingman.js";
import type { WorldTarget } from "../../core/world/world-target.js";

const ATTACKS: ReadonlySet<WingmanTask> = new Set<Assignment>(["sead", "ground", "air"]);

export function isAttack(task: WingmanTask): task is Assignment {
  return ATTACKS.has(task);
}

/** She flies with the lead, or as near to him as he allows. */
export function isWithLead(): boolean {
  const { task } = wingman;
  return task === "wing" || task === "join" || task === "pattern";
}

export function beginTask(task: WingmanTask, target: WorldTarget | null = null): void {
  wingman.task = task;
  wingman.target = target;
  wingman.egress = null;
  wingman.seadRun = null;
  wingman.seadRetreat = null;
  wingman.search = null;
  wingman.home = null;
  wingman.landing = null;
  wingman.loiter = null;
  wingman.burst = 0;
}

/** She has reached her slot: the same flight under its other name. */
export function settleOnWing(): void {
  wingman.task = "wing";
}

export function beginSearch(plan: SearchPlan): void {
  beginTask("search");
  wingman.search = plan;
}

/** An order ends everything that she had in mind. */
export function dropPlans(): void {
  wingman.seadPlan = null;
  wingman.searchAttack = null;
  wingman.joinCall = false;
}
