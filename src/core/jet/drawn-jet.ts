/** Where the jet is drawn in this frame, between two ticks; its flames, marks and shadow go by it. */

export const drawnJet = {
  /** The jet's centre and heading, interpolated. World units and degrees. */
  x: 0,
  y: 0,
  heading: 0,
  /** The ground under it, where its shadow falls, before the terrain's lift. */
  shadowX: 0,
  shadowY: 0,
  /** How far a runway's ground raises it, and how the rocking deck shifts it. World units. */
  fieldLift: 0,
  deckDx: 0,
  deckDy: 0,
};
