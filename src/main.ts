/** The game's first module: starts everything, and listens to keyboard and gamepads from the first moment. */

import { boot } from "./boot/boot.js";
import { showBootFailure } from "./boot/boot-failure.js";
import { now } from "./core/time/clock.js";
import { listenToKeys, listenToPads } from "./input/index.js";

boot(now()).catch(showBootFailure);
listenToKeys();
listenToPads();
