/** The game's fonts for what is drawn on canvases; the page itself takes them from its style sheet. */

/** HUD, cockpit and loading screen: every letter is 0.6 of its size wide. */
export const MONO_FONT = '"JetBrains Mono", "DejaVu Sans Mono", monospace';
/** Maps and pages of the laptop. */
export const TEXT_FONT = '"Inter", "Segoe UI", system-ui, sans-serif';

/** A canvas does not wait for a font: this does, once at boot. A font that does not come leaves the next in its list. */
export async function loadFonts(): Promise<void> {
  await Promise.allSettled([
    document.fonts.load('700 20px "JetBrains Mono"'),
    document.fonts.load('600 20px "Inter"'),
    document.fonts.load('700 20px "Saira"'),
  ]);
}
