/** Sound and voice: the engine room's door. */

export { audio, isAudioStarted, setAudioStarted } from "./audio-manager.js";
export { hideCaption, lastRadio } from "./radio/caption.js";
export { say, silenceSabre } from "./radio/say.js";
export { loadVoiceLines } from "./radio/voice-lines.js";
export { parseCSV, stripPauses } from "./voice-data.js";
