/** What a page of the cockpit's display is made of: a picture that it paints, words that it writes, or both. */

import { asShare } from "../../core/numbers.js";
import { makeElement } from "../../core/screen/page.js";
import type { Glass } from "./glass.js";

/** A gauge in the text, filled from the left. */
export interface Gauge {
  level: number;
  look: string;
}
/** Words, one after the other, in a look of `cockpit.css`. */
export interface Styled {
  look: string;
  of: readonly Piece[];
}
export type Piece = string | Gauge | Styled;

export interface CockpitPage {
  /** Its element's id. */
  id: string;
  /** The labels above it, its own name first, and those below it. */
  header: readonly string[];
  footer: readonly string[];
  paint?(glass: Glass): void;
  /** One piece a line; a strip writes one a column. */
  write?(): readonly Piece[];
}

/** How urgent something is; each is a look as well. */
export type Alarm = "red" | "amber" | "";

export const as = (look: string, ...of: Piece[]): Styled => ({ look, of });
export const line = (...of: Piece[]): Styled => ({ look: "", of });
/** Words that stay on one line. */
export const unbroken = (text: string): string => text.replaceAll(" ", "\u00a0");
export const bar = (level: number, look: Alarm = ""): Gauge => ({ level, look });

/** The piece as the page shows it. Names come from files and saves: they are text, never markup. */
export function pieceNode(piece: Piece): Node | string {
  if (typeof piece === "string") return piece;
  if ("of" in piece) {
    const words = makeElement("span", piece.look);
    words.append(...piece.of.map(pieceNode));
    return words;
  }
  const gauge = makeElement("span", `gauge ${piece.look}`);
  gauge.style.setProperty("--level", `${Math.round(100 * asShare(piece.level))}%`);
  return gauge;
}
