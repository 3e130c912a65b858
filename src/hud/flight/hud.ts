/** The flight HUD: everything the pilot reads, laid out for 1080 lines and scaled to the screen. */

import { Container, Text } from "pixi.js";
import { player } from "../../core/jet/player.js";
import { uiLayer } from "../../core/screen/layers.js";
import { app, uiScale } from "../../core/screen/renderer.js";
import type { Theatre } from "../../core/world/theatre.js";
import { isTakingFuel } from "../../friendly/index.js";
import { placeBanner } from "../banner/banner.js";
import { groundUnder } from "../symbols/ground-under.js";
import { type Display, GREEN, hudText, SH } from "./hud-style.js";
import { addNavigationMap } from "./map/navigation-map.js";
import { addMfd } from "./mfd/mfd-display.js";
import { fitPaintings } from "./painting.js";
import { addWarningReceiver } from "./receiver/warning-receiver.js";
import { paintSymbols } from "./symbol-sheet.js";
import { addThrottleGauge } from "./throttle-gauge.js";
import { addWords, fitWords, numberWords } from "./type/words.js";

/** The panels' black over each ground: snow outshines their lines, and among trees and houses their dots are lost. */
const SHADES = { snow: 0.8, land: 0.6, sea: 0.3 } as const;
/** Share of the way to the new shade that a frame takes. */
const SHADE_EASE = 0.05;
/** Nobody sees a change smaller than this. */
const SHADE_STEP = 0.004;
/** Lock text: its words' glow, outline width and opacity. */
const GLOWS = { outer: { width: 10, alpha: 0.2 }, inner: { width: 5, alpha: 0.4 } } as const;

function glowText({ width, alpha }: (typeof GLOWS)[keyof typeof GLOWS]): Text {
  const text = hudText(22, 0x000000);
  text.style.fill = { color: 0x000000, alpha: 0 };
  text.style.stroke = { color: GREEN, width, join: "round" };
  text.alpha = alpha;
  return text;
}

export class HUD {
  /** Words over the aiming point: fire control writes, places and shows them. */
  readonly missileTargetTextGlow1 = glowText(GLOWS.outer);
  readonly missileTargetTextGlow2 = glowText(GLOWS.inner);
  readonly missileTargetText = hudText(22, 0xccffcc);

  /** Stands at the screen's upper right corner and holds what keeps its distance from there. */
  private readonly rightEdge = uiLayer.addChild(new Container({ label: "rightEdge" }));

  private readonly displays: readonly Display[];
  private readonly fpsReadout = addWords(this.rightEdge, 24, 1, 0);
  private readonly refuelMessage = hudText(20);
  private readonly showFps = numberWords(this.fpsReadout, (fps) => `FPS: ${fps}`);

  private panelA: number = SHADES.sea;
  /** Hundredths of black. */
  private publishedShade = 0;
  private scale = 0;
  private children = 0;

  constructor() {
    this.displays = [
      addThrottleGauge(uiLayer),
      addMfd(uiLayer),
      addNavigationMap(uiLayer),
      addWarningReceiver(this.rightEdge),
    ];
    this.fpsReadout.view.position.set(-14, 14);
    this.refuelMessage.anchor.set(0.5);
    this.refuelMessage.roundPixels = true;
    for (const text of [this.missileTargetTextGlow1, this.missileTargetTextGlow2, this.missileTargetText]) {
      text.anchor.set(0.5);
      text.visible = false;
    }
    uiLayer.addChild(
      this.refuelMessage,
      this.missileTargetTextGlow1,
      this.missileTargetTextGlow2,
      this.missileTargetText,
    );
  }

  /** The last step of every drawn frame. */
  update(fps: number, theatre: Theatre | null): void {
    if (!Number.isFinite(player.x + player.y)) return;
    this.updateShade(theatre);
    this.updateScale();
    this.rightEdge.x = app.screen.width / uiScale();
    this.showFps(fps);
    for (const display of this.displays) display.update(theatre);
    this.updateRefuelMessage();
    placeBanner();
  }

  private updateRefuelMessage(): void {
    const { isLanding, isTakingOff } = player;
    this.refuelMessage.visible = isTakingFuel();
    if (!this.refuelMessage.visible) return;
    const words = isLanding || isTakingOff ? "REARMED / REFUELED" : "REFUELING...";
    if (this.refuelMessage.text !== words) this.refuelMessage.text = words;
    this.refuelMessage.position.set(this.rightEdge.x / 2, SH / 2);
  }

  /** Darkens the panels over land, and the radio's caption with them. */
  private updateShade(theatre: Theatre | null): void {
    const target = SHADES[groundUnder(theatre?.reliefCanvas ?? null)];
    if (Math.abs(target - this.panelA) < SHADE_STEP && this.publishedShade) return;
    this.panelA += (target - this.panelA) * SHADE_EASE;
    for (const { panel } of this.displays) panel.shade.alpha = this.panelA;
    const hundredths = Math.round(100 * this.panelA);
    if (hundredths === this.publishedShade) return;
    this.publishedShade = hundredths;
    const shade = `rgba(0, 0, 0, ${(hundredths / 100).toFixed(2)})`;
    document.getElementById("gameFrame")?.style.setProperty("--hud-bg", shade);
  }

  /** Scales the layer, and paints every text on it at its size on the screen, so that it stays sharp. */
  private updateScale(): void {
    const scale = uiScale();
    if (scale !== this.scale) {
      fitWords();
      fitPaintings();
      paintSymbols();
    }
    if (scale === this.scale && uiLayer.children.length === this.children) return;
    this.scale = scale;
    this.children = uiLayer.children.length;
    uiLayer.scale.set(scale);
    sharpen(uiLayer, scale);
  }
}

function sharpen(layer: Container, resolution: number): void {
  for (const child of layer.children) {
    if (child instanceof Text) child.resolution = resolution;
    else sharpen(child, resolution);
  }
}

/** Null until the boot has the screen that it is laid out on. */
export let hud: HUD | null = null;
export function initHud(): void {
  hud = new HUD();
}
