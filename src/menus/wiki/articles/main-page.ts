/** The wiki's main page: the jet in two sentences, and every control as it is bound now. */

import type { WikiArticle } from "../article.js";
import { kb, keys, pad, shot, table } from "../markup.js";

/** Where the controller's diagram goes. */
export const PAD_DIAGRAM = "wikiPadDiagram";

/** The controller's column names the buttons of the standard layout. */
const controls = (): string[][] => [
  ["Steer", `${kb("left")} ${kb("right")}`, pad("LS")],
  ["Throttle back", `${kb("throttle")} (hold)`, `${pad("LT")} (analog)`],
  ["Afterburner", `${kb("afterburner")} (toggle)`, `${pad("LB")} (toggle)`],
  ["Fire", kb("fire"), pad("RT")],
  ["Next weapon", `${kb("weapon")}, or ${keys("1")}–${keys("4")}`, pad("RB")],
  ["Snap roll (evasive; alternates left / right)", kb("roll"), `${pad("RS")} right`],
  ["Loop (evasive)", kb("loop"), `${pad("RS")} left`],
  ["Countermeasures (flare + chaff)", kb("flares"), pad("A")],
  ["Next waypoint", kb("waypoint"), pad("X")],
  ["Map and RWR range (normal, wide, close)", kb("range"), pad("Y")],
  ["Call the tanker", `${kb("wingman")}, last entry (MQ-25)`, `${pad("B")}, last entry (MQ-25)`],
  ["Wingman menu", kb("wingman"), pad("B")],
  ["Pause and theatre map", keys("Esc"), pad("Start")],
  ["Laptop: switch browser tab", "(click the tab)", `${pad("LB")} / ${pad("RB")}`],
  ["Loading screen: take off", keys("Space"), pad("A")],
];

export const mainPage: WikiArticle = {
  id: "main",
  title: "Q-71C Corvane II",
  body: () => `
    ${shot("main", "Corrak One on the catapult, ready to launch.")}
    <p class="opening">The <b>Q-71C Corvane II</b> is the carrier version of the Q-71, a single-seat stealth strike
    fighter flown from <b>Daver</b> by the squadron's Corrak flight. This wiki covers its systems, weapons and
    procedures for the current deployment.</p>
    <h2>Controls</h2>
    <div id="${PAD_DIAGRAM}"></div>
    ${table(["Action", "Keyboard", "Controller"], controls())}
    <p>Keys and controller buttons can be changed under <b>Controls</b> on the main menu.</p>`,
};
