/** The kinds of taskings that the scheduler chooses from, in the test menu's order. A new one is one file and one line. */

import type { TaskingKind } from "../tasking.js";
import { smallBoats } from "./boats.js";
import { dropTheBridge } from "./bridge.js";
import { carrierDefence } from "./carrier.js";
import { convoy } from "./convoy.js";
import { rescueCover } from "./csar.js";
import { launcher } from "./launcher.js";
import { swarm } from "./swarm.js";
import { tankerDefence } from "./tanker.js";
import { tst } from "./tst.js";

export const KINDS: readonly TaskingKind[] = [
  launcher,
  tst,
  tankerDefence,
  carrierDefence,
  rescueCover,
  convoy,
  dropTheBridge,
  smallBoats,
  swarm,
];
