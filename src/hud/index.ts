/** The door to the flight HUD, the laptop between sorties and the pause cockpit. */

export { hideBanner, showBanner } from "./banner/banner.js";
export { showNotice } from "./banner/notice.js";
export { resetCruiseMusic, setCruiseHold, updateCruiseMusic } from "./flight/cruise-music.js";
export { HUD } from "./flight/hud.js";
export { cycleHudRange } from "./flight/hud-range.js";
export { mfd, mfdWaypointPress, mfdWeaponPress } from "./flight/mfd/mfd.js";
export { initLaptop } from "./laptop/laptop.js";
export { type Corner, type Quad, quadMatrix } from "./laptop/quad-matrix.js";
export { ownScreen, type ScreenName, showMenu } from "./laptop/screen-switch.js";
export { seasonClass, theatreCardContent } from "./laptop/theatre-card.js";
export { hasWikiArticle } from "./laptop/wiki-articles.js";
export { payloadManager } from "./payload/payload-manager.js";
export { announceNewWeapons } from "./payload/payload-page.js";
export type { HardpointCounts, WeaponRecord } from "./payload/weapon-record.js";
export { hideCockpit, showCockpit } from "./pending.js";
export { surveyTheatre } from "./symbols/survey-theatre.js";
export { type TacticalIcon, TacticalIcons } from "./symbols/tactical-icons.js";
