/** The door to the controls: keyboard and gamepad, and their set-up. */

export { keyFor, keyHeld, keyName, keyOf, resetKeyBinds, setKeyBind } from "./key-bindings.js";
export { letGoOfTappedKeys, listenToKeys } from "./keyboard.js";
export { handleGamepadInput } from "./pad/gamepad.js";
export { padDiagram } from "./pad/pad-diagram.js";
export { listenToPads, pickPad } from "./pad/pads.js";
export {
  closeControllerSetup,
  isSetupUnsaved,
  openControllerSetup,
  padCapturing,
  padStatus,
} from "./pad/setup/controller-setup.js";
export { padTraceDump } from "./pad/trace.js";
