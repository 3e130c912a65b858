/** The door to the weapons: the trigger, fire control, shots in flight, blasts and kills. */

export { bodyOf } from "./aim.js";
export { updateIglooChains } from "./blasts/igloo-chains.js";
export { killTarget } from "./blasts/kill.js";
export { deployFlares, ejectChaff, ejectFlare, updateCountermeasures } from "./decoys/countermeasures.js";
export { releaseCountermeasures } from "./decoys/lure.js";
export { canAim, hasRounds, selectedWeapon } from "./fire-control/aiming.js";
export { drawBombAim } from "./fire-control/bomb-aim.js";
export { lockOn } from "./fire-control/find-lock.js";
export { strokeGlowing } from "./fire-control/green-lines.js";
export { beginGreenMarks, boxRound, endGreenMarks, GreenMark } from "./fire-control/green-marks.js";
export { updateGunSolution } from "./fire-control/gun-sight.js";
export { drawLockCues } from "./fire-control/lock-cues.js";
export { drawDisarmX, nearHome } from "./fire-control/master-disarm.js";
export { updatePlayerLock } from "./fire-control/player-lock.js";
export { isDroneSlot } from "./loadout/loadout.js";
export { payloadManager } from "./loadout/payload-manager.js";
export { weaponPicture } from "./loadout/weapon-table.js";
export { weaponsNewSortie } from "./new-sortie.js";
export { playerShooter, wingmanShooter } from "./shooters.js";
export { drawProjectiles } from "./shots/draw-shots.js";
export { updateProjectiles } from "./shots/update-shots.js";
export { gbuRange } from "./trigger/bomb-shots.js";
export { fireSelectedWeapon } from "./trigger/fire-selected.js";
export { fireWeapon } from "./trigger/fire-weapon.js";
