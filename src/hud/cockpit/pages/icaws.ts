/** ICAWS: the jet's damage, and what it warns of. */

import { player } from "../../../core/jet/player.js";
import { cautions, damageState } from "../condition.js";
import { as, bar, type CockpitPage, line, type Piece } from "../page.js";

export const ICAWS: CockpitPage = {
  id: "ckIcaws",
  header: ["ICAWS", "PHM"],
  footer: ["ACK"],
  write: writeIcaws,
};

/** There is room for so many, here and on the strip above. */
export const CAUTIONS_SHOWN = 3;

export function writeIcaws(): Piece[] {
  const { text, look } = damageState();
  const shown = cautions().slice(0, CAUTIONS_SHOWN);
  return [
    as(look, text),
    line("HEALTH ", bar(player.health / 100, look)),
    ...(shown.length > 0
      ? shown.map((caution) => as(caution.look, caution.text))
      : [as("dim", "NO CAUTIONS")]),
  ];
}
