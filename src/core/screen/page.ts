/** The page's own elements: every screen is laid out in the page from the start and only shown, hidden and filled. */

/** The element with this id. */
export function pageElement<T extends HTMLElement = HTMLElement>(id: string): T {
  return document.getElementById(id) as T;
}

/** Settles an element's present look, so that what changes next is seen as a transition from it. */
export function settleLook(element: HTMLElement): void {
  element.getBoundingClientRect();
}

/** For live values: an unchanged text is left alone, since the page would be laid out and painted anew for it. */
export function updateText(element: HTMLElement, text: string): void {
  if (element.textContent !== text) element.textContent = text;
}

/** Makes an element with a class and a text; a text from a file, a save or a seed is never read as markup. */
export function makeElement(tag: string, className = "", text = ""): HTMLElement {
  const element = document.createElement(tag);
  element.className = className;
  element.textContent = text;
  return element;
}
