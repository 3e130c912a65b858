/** The door to the menus, the controller's way through the screens and the wiki. */

export { confirmAce } from "./main-menu/ace-confirm.js";
export { initMenu, newGameDifficulty } from "./main-menu/menu.js";
export { renderWiki, showWikiArticle } from "./wiki/wiki.js";
