/** Who speaks: each voice is a mean of stock voices, weighted, so that nobody has heard it before. */

export interface Speaker {
  /** Shares of the stock voices, by their names in the speech engine. */
  voice: Readonly<Record<string, number>>;
  speed: number;
}

/** Stock voices of other languages speak English with a slight accent: the allied officer, the enemy, their radio. */
export const SPEAKERS: Readonly<Record<string, Speaker>> = {
  sabre: { voice: { af_alloy: 0.5, af_sarah: 0.5 }, speed: 1.08 },
  magic: { voice: { am_michael: 1 }, speed: 1.1 },
  daver: { voice: { am_onyx: 0.7, am_echo: 0.3 }, speed: 1.05 },
  paddles: { voice: { am_puck: 0.7, am_liam: 0.3 }, speed: 1.15 },
  tower: { voice: { af_nova: 0.6, af_heart: 0.4 }, speed: 1.1 },
  jolly: { voice: { am_adam: 0.7, am_fenrir: 0.3 }, speed: 1.08 },
  survivor: { voice: { am_eric: 0.8, am_puck: 0.2 }, speed: 1.05 },
  skipper: { voice: { am_michael: 0.3, am_adam: 0.2, bm_lewis: 0.5 }, speed: 1 },
  intel: { voice: { af_sarah: 0.6, bf_emma: 0.4 }, speed: 1.05 },
  hatch: { voice: { am_liam: 0.6, am_eric: 0.4 }, speed: 1.1 },
  halm: { voice: { em_alex: 0.6, bm_george: 0.4 }, speed: 0.98 },
  kaval: { voice: { im_nicola: 0.7, bm_george: 0.3 }, speed: 0.92 },
  voice_of_varossa: { voice: { ff_siwis: 0.6, if_sara: 0.4 }, speed: 0.95 },
};

export function isBritish({ voice }: Speaker): boolean {
  return Object.keys(voice)[0].startsWith("b");
}
