/** What holds for every enemy unit in the tick that runs. */
export const enemyTick = {
  /** The clock as the tick began, ms. */
  now: 0,
  /** A sortie flies. */
  isFighting: false,
  /** The jet is down in the canyon. */
  isJetHidden: false,
  /** One vehicle a tick looks for its road. */
  hasSoughtRoad: false,
  /** How many ticks the target whose turn it is moves on by: several far from every aircraft of ours. */
  stride: 1,
};
