/** The door to the main menu and the squadron's wiki. */

export { initKeyboardFocus, keepKeyboardInFront } from "./keyboard-focus.js";
export { confirmAce } from "./main-menu/ace-confirm.js";
export { initMenu, newGameDifficulty } from "./main-menu/menu.js";
export { initPadNavigation, navigateByPad } from "./pad-navigation/pad-navigation.js";
export { renderWiki, showWikiArticle } from "./wiki/wiki.js";
