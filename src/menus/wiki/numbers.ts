/** The game's own numbers as a pilot reads them. Articles take each from the constant that rules the game. */

import { KNOTS_PER_SPEED, PIXELS_PER_KM, PIXELS_PER_MILE } from "../../core/constants.js";
import { inDegrees } from "../../core/geometry.js";

const TICKS_PER_SECOND = 60;
/** Halves and quarters are written as such, all else to one place. */
const FRACTIONS = [
  [0.5, "½"],
  [0.75, "¾"],
] as const;

function short(value: number): string {
  const whole = Math.floor(value);
  const fraction = FRACTIONS.find(([part]) => Math.abs(value - whole - part) < 0.01);
  return fraction ? `${whole || ""}${fraction[1]}` : String(Number(value.toFixed(1)));
}

/** World units. */
export const miles = (units: number): string => short(units / PIXELS_PER_MILE);
/** For reaches that the game keeps squared. */
export const milesOfSquare = (squared: number): string => miles(Math.sqrt(squared));
/** World units a tick. */
export const knots = (speed: number): string => String(Math.round(speed * KNOTS_PER_SPEED));
export const seconds = (ticks: number): string => short(ticks / TICKS_PER_SECOND);
export const minutes = (ticks: number): string => short(ticks / TICKS_PER_SECOND / 60);
const PARTS: Readonly<Record<number, string>> = { 0.25: "a quarter", 0.5: "half", 0.75: "three quarters" };
/** "a quarter of the rounds" */
export const partOf = (share: number): string => PARTS[share] ?? percent(share);
export const percent = (share: number): string => `${Math.round(share * 100)}%`;
export const thousands = (count: number): string => count.toLocaleString("en-US");

const COUNTS = ["no", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine", "ten"];
/** "nine times in ten" */
export const timesInTen = (share: number): string => {
  const times = Math.round(share * 10);
  return `${COUNTS[times]} ${times === 1 ? "time" : "times"} in ten`;
};
/** World units. */
export const kilometres = (units: number): string => short(units / PIXELS_PER_KM);
/** Radians a tick. */
export const degreesPerSecond = (rate: number): string => short(inDegrees(rate * TICKS_PER_SECOND));
