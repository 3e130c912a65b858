/** The door to what the pilot reads: the displays in flight, their messages, and the laptop between sorties. */

export { bannerRead, showBanner } from "./banner/banner.js";
export { showNotice } from "./banner/notice.js";
export { cockpitOpen, updateCockpit } from "./cockpit/cockpit.js";
export { loadCockpitCorners } from "./cockpit/layout.js";
export { hideDialogue, holdFlight, holdUnseenFlight } from "./cockpit/pause.js";
export { resetCruiseMusic, setCruiseHold, updateCruiseMusic } from "./flight/cruise-music.js";
export { HUD, hud, initHud } from "./flight/hud.js";
export { cycleHudRange } from "./flight/hud-range.js";
export { mfdNewSortie, mfdWaypointPress, mfdWeaponPress } from "./flight/mfd/mfd.js";
export { initLaptop } from "./laptop/laptop.js";
export { announceNewWeapons } from "./laptop/payload/payload-page.js";
export { ownScreen, showMenu } from "./laptop/screen-switch.js";
export { showSectorCard, showSectorSecuredPopup } from "./laptop/theatre/sector-card.js";
export { showPageHeading } from "./laptop/theatre/theatre-page.js";
export { type Corner, type Quad, quadMatrix } from "./quad-matrix.js";
export { surveyTheatre } from "./symbols/survey-theatre.js";
export { TacticalIcons } from "./symbols/tactical-icons.js";
