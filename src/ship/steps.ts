/** The ship's steps of a tick. */

import { updateCarrier } from "./course/carrier-movement.js";
import { emitCarrierWake } from "./wake/carrier-wake.js";

export const STEAM_ON: readonly (() => void)[] = [updateCarrier, emitCarrierWake];
