/** The door to sound: effects, music and the radio's voices. */

export { audio, isAudioStarted, setAudioStarted } from "./audio-manager.js";
export { hideCaption, lastRadio } from "./radio/caption/caption.js";
export { say, silenceSabre } from "./radio/say.js";
export { loadVoiceLines, stripPauses } from "./radio/voice-lines.js";
