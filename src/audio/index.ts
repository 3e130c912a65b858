/** Sound and voice: the engine room's door. */

export {
  audio,
  hideCaption,
  isAudioStarted,
  lastRadio,
  loadVoiceLines,
  say,
  setAudioStarted,
  silenceSabre,
} from "./pending.js";
export { parseCSV, stripPauses } from "./voice-data.js";
