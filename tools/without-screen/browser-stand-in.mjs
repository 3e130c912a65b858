/**
 * The few browser globals that pixi.js, three and the game's own modules touch while they load, so that the
 * simulation runs in Node without a screen. Run one test with it like this:
 *
 *   node --import ./tools/without-screen/browser-stand-in.mjs --import tsx --test src/flight/landing.test.ts
 *
 * Nothing here draws: a canvas has no pixels, a text is as wide as its letters, an element only remembers.
 */

const LETTER_WIDTH = 8;

const doNothing = () => undefined;

/** A 2D drawing context whose every call does nothing and whose measures are plausible. */
function restingContext(canvas) {
  const answers = {
    canvas,
    measureText: (text) => ({
      width: text.length * LETTER_WIDTH,
      actualBoundingBoxLeft: 0,
      actualBoundingBoxRight: text.length * LETTER_WIDTH,
      actualBoundingBoxAscent: 8,
      actualBoundingBoxDescent: 2,
      fontBoundingBoxAscent: 8,
      fontBoundingBoxDescent: 2,
    }),
    getImageData: (_x, _y, width, height) => ({
      width,
      height,
      data: new Uint8ClampedArray(width * height * 4),
    }),
    createImageData: (width, height) => ({ width, height, data: new Uint8ClampedArray(width * height * 4) }),
    createLinearGradient: () => ({ addColorStop() {} }),
    createRadialGradient: () => ({ addColorStop() {} }),
    createPattern: () => ({ setTransform() {} }),
  };
  return new Proxy(answers, {
    // A context with a `then` would never be there for whoever awaits it.
    get: (known, name) => (name in known || name === "then" ? known[name] : doNothing),
    set: (known, name, value) => {
      known[name] = value;
      return true;
    },
  });
}

class RestingClassList extends Set {
  remove(...names) {
    for (const name of names) this.delete(name);
  }
  add(...names) {
    for (const name of names) super.add(name);
    return this;
  }
  contains(name) {
    return this.has(name);
  }
  toggle(name, on = !this.has(name)) {
    if (on) this.add(name);
    else this.delete(name);
    return on;
  }
}

/** An element that keeps what is written to it and shows nothing. */
class RestingElement extends EventTarget {
  constructor(tagName = "div") {
    super();
    this.tagName = tagName.toUpperCase();
    this.style = { setProperty() {}, removeProperty() {} };
    this.dataset = {};
    this.classList = new RestingClassList();
    this.children = [];
    this.textContent = "";
    this.innerHTML = "";
    this.width = 300;
    this.height = 150;
    this.clientWidth = 0;
    this.clientHeight = 0;
  }
  get childNodes() {
    return this.children;
  }
  append(...nodes) {
    this.children.push(...nodes);
  }
  appendChild(node) {
    this.children.push(node);
    return node;
  }
  replaceChildren(...nodes) {
    this.children = nodes;
  }
  prepend(...nodes) {
    this.children.unshift(...nodes);
  }
  remove() {}
  after() {}
  pause() {}
  async play() {}
  async decode() {}
  scrollTo() {}
  focus() {}
  blur() {}
  click() {
    this.dispatchEvent(new Event("click"));
  }
  setAttribute(name, value) {
    this[name] = String(value);
  }
  getAttribute(name) {
    return this[name] ?? null;
  }
  removeAttribute(name) {
    delete this[name];
  }
  /** Like the page, an element has every part that is asked for, always the same one. */
  querySelector(selector) {
    this.parts ??= new Map();
    if (!this.parts.has(selector)) this.parts.set(selector, new RestingElement());
    return this.parts.get(selector);
  }
  querySelectorAll() {
    return [];
  }
  contains(node) {
    return node === this || this.children.includes(node);
  }
  getBoundingClientRect() {
    return { x: 0, y: 0, left: 0, top: 0, right: 0, bottom: 0, width: 0, height: 0 };
  }
  getContext(kind) {
    if (kind !== "2d") return null;
    this.context ??= restingContext(this);
    return this.context;
  }
}

class RestingDocument extends RestingElement {
  constructor() {
    super("#document");
    this.byId = new Map();
    this.body = new RestingElement("body");
    this.documentElement = new RestingElement("html");
    this.head = new RestingElement("head");
    this.fonts = { add() {}, ready: Promise.resolve(), load: async () => [] };
    this.hidden = false;
    this.baseURI = "http://game.localhost/";
  }
  createElement(tagName) {
    return new RestingElement(tagName);
  }
  createElementNS(_space, tagName) {
    return new RestingElement(tagName);
  }
  createTextNode(text) {
    return { textContent: text };
  }
  /** The page has every element that is asked for, always the same one. */
  getElementById(id) {
    let element = this.byId.get(id);
    if (!element) {
      element = new RestingElement();
      element.id = id;
      this.byId.set(id, element);
    }
    return element;
  }
  hasFocus() {
    return true;
  }
}

/** Key-value storage that lasts as long as the process. */
class RestingStorage {
  #entries = new Map();
  get length() {
    return this.#entries.size;
  }
  key(index) {
    return [...this.#entries.keys()][index] ?? null;
  }
  getItem(key) {
    return this.#entries.get(String(key)) ?? null;
  }
  setItem(key, value) {
    this.#entries.set(String(key), String(value));
  }
  removeItem(key) {
    this.#entries.delete(String(key));
  }
  clear() {
    this.#entries.clear();
  }
}

const windowEvents = new EventTarget();

const standIns = {
  window: globalThis,
  self: globalThis,
  document: new RestingDocument(),
  navigator: { userAgent: "Node", platform: "Node", maxTouchPoints: 0, getGamepads: () => [] },
  localStorage: new RestingStorage(),
  location: new URL("http://game.localhost/index.html"),
  innerWidth: 0,
  innerHeight: 0,
  devicePixelRatio: 1,
  HTMLElement: RestingElement,
  CanvasRenderingContext2D: class {},
  HTMLCanvasElement: class extends RestingElement {},
  HTMLImageElement: class extends RestingElement {},
  HTMLVideoElement: class extends RestingElement {},
  Image: class extends RestingElement {},
  addEventListener: windowEvents.addEventListener.bind(windowEvents),
  removeEventListener: windowEvents.removeEventListener.bind(windowEvents),
  dispatchEvent: windowEvents.dispatchEvent.bind(windowEvents),
  matchMedia: () => ({ matches: false, addEventListener() {}, removeEventListener() {} }),
  /** Frames never come by themselves: a test that wants one calls the loop. */
  requestAnimationFrame: () => 0,
  cancelAnimationFrame: () => {},
  requestIdleCallback: () => 0,
};

// Newer versions of Node have a few of these themselves, without what the game asks of them.
for (const [name, value] of Object.entries(standIns))
  Object.defineProperty(globalThis, name, { value, writable: true, configurable: true });

// Nothing is drawn here. What the game says of that would read like a fault among the tests' results.
const DRAWN_FLAT = /^(THREE\.WebGLRenderer|Carrier 3D setup failed|Terrain mesh failed)/;
const { error } = console;
console.error = (...words) => {
  if (!DRAWN_FLAT.test(String(words[0]))) error(...words);
};
