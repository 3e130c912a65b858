/** Sound and voice: the engine room's door. */

export { audio, isAudioStarted, setAudioStarted } from "./audio-manager.js";
export { hideCaption } from "./radio/caption/caption.js";
export { say } from "./radio/say.js";
export { loadVoiceLines } from "./radio/voice-lines.js";
