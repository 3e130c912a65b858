/**
 * The takeoff's loading screen: the theatre, the flight and its weapons, and TAKEOFF as soon as the land round the jet
 * stands. While it is up no key reaches the game.
 */

import { audio } from "../../audio/index.js";
import type { MusicTrack } from "../../audio/sound-records.js";
import { pageElement } from "../../core/screen/page.js";
import { now } from "../../core/time/clock.js";
import { keyOf, pickPad } from "../../input/index.js";
import { theaterManager } from "../../theatre/index.js";
import { aircraftCards } from "./aircraft-cards.js";
import { beatPulse } from "./beat-pulse.js";

/** The map and the cards fade this long; the pulse goes on until the black has lifted as well. */
const LEAVE_MS = 2000;
const PULSE_ON_MS = 4300;
/** Automated runs take off by themselves after this. */
const AUTO_TAKEOFF_MS = 300;

/** The pad's A must be seen up, then pressed, then released, so that no press carries over into the takeoff. */
type PadStep = "wait for up" | "wait for press" | "wait for release";

/** What the launch does at the choice of TAKEOFF and, two seconds later, when the screen has faded. */
interface BriefEvents {
  takeoff(): void;
  reveal(): void;
}

let state: "closed" | "loading" | "ready" = "closed";
let events: BriefEvents | null = null;
let padStep: PadStep = "wait for up";
/** The track that played at the takeoff: its beat is followed while it fades out. */
let heldTrack: MusicTrack | null = null;

/** The map's side in the pixels that this screen is laid out in: its type and symbols are sized for it. */
const MAP_SIDE = 1408;

function drawMap(): void {
  const canvas = pageElement<HTMLCanvasElement>("launchMap");
  const context = canvas.getContext("2d");
  if (!context || canvas.clientWidth === 0) return;
  canvas.width = canvas.height = Math.round(canvas.clientWidth * devicePixelRatio);
  context.scale(canvas.width / MAP_SIDE, canvas.height / MAP_SIDE);
  const { offsetLeft, offsetTop, offsetWidth, offsetHeight } = pageElement("launchTheatre");
  const [x, y, w, h] = [offsetLeft, offsetTop, offsetWidth, offsetHeight].map(
    (px) => (px * MAP_SIDE) / canvas.clientWidth,
  );
  theaterManager.drawMap(context, MAP_SIDE, MAP_SIDE, {
    live: true,
    hints: true,
    iconK: 3,
    lineK: 2.5,
    noSelect: true,
    covered: [{ x, y, w, h }],
  });
}

function showPulse(): void {
  const label = pageElement("launchTakeoff");
  const pulse = beatPulse(heldTrack);
  label.classList.toggle("beat", pulse !== null || audio.musicMuted());
  label.style.opacity = pulse === null ? "" : (0.6 + 0.4 * pulse).toFixed(3);
  label.style.scale = pulse === null ? "" : (1 + 0.05 * pulse).toFixed(4);
}

function followPulseOut(): void {
  const until = now() + PULSE_ON_MS;
  const follow = (): void => {
    if (now() > until || state !== "closed") {
      heldTrack = null;
      return;
    }
    showPulse();
    requestAnimationFrame(follow);
  };
  follow();
}

function takeOff(): void {
  if (state !== "ready") return;
  state = "closed";
  heldTrack = audio.musicTrack();
  pageElement("launchBrief").classList.add("leaving");
  followPulseOut();
  const { takeoff, reveal } = events!;
  events = null;
  takeoff();
  setTimeout(reveal, LEAVE_MS);
}

export function openBrief(briefEvents: BriefEvents): void {
  events = briefEvents;
  state = "loading";
  padStep = "wait for up";
  const name = theaterManager.theaterName;
  pageElement("launchTheatre").textContent = name && `${name.toUpperCase()} THEATRE`;
  pageElement("launchAircraft").replaceChildren(...aircraftCards());
  pageElement("launchBrief").classList.remove("ready", "leaving");
  pageElement<HTMLCanvasElement>("launchMap").width = 0; // The last sortie's map goes at once.
  requestAnimationFrame(drawMap);
}

/** The land stands: TAKEOFF is offered. */
export function briefReady(): void {
  if (state !== "loading") return;
  state = "ready";
  pageElement("launchBrief").classList.add("ready");
  if (navigator.webdriver) setTimeout(takeOff, AUTO_TAKEOFF_MS);
}

function readPad(): void {
  const isPressed = pickPad()?.buttons[0]?.pressed === true;
  if (padStep === "wait for up" && !isPressed) padStep = "wait for press";
  else if (padStep === "wait for press" && isPressed) padStep = "wait for release";
  else if (padStep === "wait for release" && !isPressed) takeOff();
}

/** Every frame while the launch waits. */
export function pollBrief(): void {
  if (state === "closed") return;
  showPulse();
  if (state === "ready") readPad();
}

/** Takes every key press ahead of the game while the screen is up; Space takes off, and so does a click. */
export function listenToBriefKeys(): void {
  pageElement("launchTakeoff").addEventListener("click", takeOff);
  addEventListener(
    "keydown",
    (event) => {
      if (state === "closed") return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (keyOf(event) === " " && !event.repeat) takeOff();
    },
    true,
  );
}
