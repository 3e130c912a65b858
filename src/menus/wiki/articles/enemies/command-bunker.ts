/** The one under the earth. */

import { GUN_RANGE } from "../../../../enemy/fire/unit-fire.js";
import { miles } from "../../numbers.js";
import { enemy } from "./enemy.js";

export const commandBunker = enemy("command_bunker", "Command bunker", () => ({
  caption: "The earth-covered bunker inside its blast-wall ring.",
  description:
    "A deep earth-covered command bunker with a comms mast, a generator, fuel tanks, command trucks and barracks, three AA guns and a ring of blast walls.",
  purpose: `<p>Its AA guns fire inside ${miles(GUN_RANGE)} miles. The rest of it gives orders.</p>`,
  engagement: "<p>The bunker takes heavy bombs only, like an ammunition igloo.</p>",
}));
