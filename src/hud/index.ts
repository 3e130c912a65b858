/** The door to the flight HUD, the laptop between sorties and the pause cockpit. */

export type { HardpointCounts, WeaponRecord } from "./payload/weapon-record.js";
export {
  HUD,
  hideBanner,
  hideCockpit,
  liftSortieFade,
  mfd,
  mfdWaypointPress,
  mfdWeaponPress,
  payloadManager,
  resetCruiseMusic,
  seasonClass,
  setCruiseHold,
  showBanner,
  showCockpit,
  showMenu,
  TacticalIcons,
  theatreCardContent,
  updateCruiseMusic,
} from "./pending.js";
