/** The door to the menus, the controller's way through the screens and the wiki. */

export {
  closeMenuCards,
  confirmAce,
  initMenu,
  newGameDifficulty,
  padDiagram,
  renderWiki,
  showWikiArticle,
} from "./pending.js";
