/**
 * Black Water. C minor, 74, half time, the darkest. The theme is the bass line: a fifth up, another fifth, and down by
 * steps. Over it the muted trumpet plays long notes that rub, and finds no rest before the last bars.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * Eight bars under three sections. The first four are also the whole harmony of "depth" and
 * "undertow", which is why riff fits there and riffOn fits here. Bar 8 is split, Dm7b5 for two
 * beats and G7alt for two.
 */
const water = "Cm9 | % | Abmaj9 | G7alt | Cm9 | % | Fm9 | Dm7b5 G7alt";
// The theme below: the third and fourth bar follow the harmony down.
const riff =
  "C2:.75 G2:.75 D3:1.25 -:.25 C3:.5 Bb2:.5 | C2:1.5 -:.5 G2?:.5 Bb2?:.5 C3?:.5 B2?:.5 | Ab1:.75 Eb2:.75 Bb2:1.25 -:.25 Ab2:.5 Eb2:.5 | G1:1.5 -:.5 D2:.5 F2:.5 B2:.5 G2?:.5";
/**
 * Riff supplies bars 1 to 4 and the rest completes the eight of water. These are fixed pitches,
 * not degrees, so they do not follow a changed chord: F1 opens bar 7 for Fm9, and in bar 8 D2:1.5
 * plus a .5 rest puts G1 on beat three, where G7alt enters.
 */
const riffOn = `${riff} | C2:.75 G2:.75 D3:1.25 -:.25 C3:.5 Bb2:.5 | C2:1.5 -:.5 Eb2?:.5 G2:.5 C3:.5 G2?:.5 | F1:.75 C2:.75 F2:1.25 -:.25 Eb2:.5 C2:.5 | D2:1.5 -:.5 G1:1 B1:.5 -:.5`;

/**
 * Kick strokes at index 0 and 3 fall with the first two notes of the bass theme, which start at
 * beats 0 and .75. Move one and the other has to move too. The only full snare is at index 8, beat
 * three, which gives the half-time feel.
 */
const a = {
  kick: "X..o......o.....",
  snare: "........x.......",
  hat: "x.o.x.o,x.o.x.oo",
  ghost: "......,......,..",
};
/**
 * A variant with one more kick at index 13. The hat is silent from there on, leaving index 14 to
 * the open hat.
 */
const b = {
  kick: "X..o......o..o..",
  snare: "........x......,",
  hat: "x.o.x.o.x,o.x...",
  open: "..............o.",
  ghost: ".....,..........",
};
/**
 * Closes a phrase, in bar 8 and in most sections also bar 4, the bars where water has G7alt. The
 * hat stops after index 10, and snare and low share the steps up to 15 as a lead into the next C
 * minor bar.
 */
const turn = {
  kick: "X..o......o.....",
  snare: "........x..o..oo",
  hat: "x.o.x.o.x.o.....",
  low: ".............o..",
};
/**
 * Keeps the half-time frame, beat one and beat three, with the rim in place of the snare. It can
 * be spread and given a snare run, as the last bar of "undertow" does.
 */
const bare = { kick: "X...............", rim: "........o.......", hat: "..,...,...,...,." };
/**
 * Sixteen rests. It holds a place in a list of one pattern per bar, so that the patterns after it
 * start in the right bar, as the two quiet bars in "depth" show.
 */
const none = { hat: "................" };

/**
 * Bars 3 and 4 turn on one semitone: Bb4 over Abmaj9, then B4, the third of G7alt. The natural is
 * needed though the scale has Bb. In bar 8 Ab4 and C5 belong to Dm7b5, and B4 comes on beat three
 * with G7alt.
 */
const tune = `-:1 G5:2 Eb5:1 | D5:2.5 -:.5 C5:.5 D5:.5 | Eb5:2.5 C5:.5 Bb4:1 | B4:3 -:1 | -:1 G5:2 Ab5:.5 G5:.5 | Eb5:2 D5:1 Bb4:1 | C5:2 Ab4:1 G4:1 | Ab4:1 C5:1 B4:2`;
/**
 * The same frame with fewer long rests and a higher top, Bb5. The F#5?:.125 takes its time from
 * the G5 after it, 1.875 in place of 2, so Eb5 still falls on beat four. Bar 8 changes chord in
 * the middle as well: F5 and Ab5 first, then G5 and B4.
 */
const tuneRising = `-:1 F#5?:.125 G5:1.875 Eb5:1 | D5:2 Eb5:.5 D5:.5 C5:.5 D5:.5 | Eb5:1.5 F5:.5 G5:2 | Eb5:1 F5:.5 Eb5:.5 B4:2 | -:1 F#5?:.125 G5:1.375 Ab5:.5 Bb5:1 | G5:2 F5:.5 Eb5:.5 D5:1 | C5:1 Eb5:1 G5:2 | F5:1 Ab5:1 G5:1 B4:1`;

/**
 * The 46 bars make 184 beats: the tempi hold 74 up to 164, the second bar of "surface", and reach
 * 60 at 180, the last bar. Swing works on a unit of .25, one step of the drum strings. Where the
 * chords leave water the fixed riff cannot stay: "moon" has a bass in degrees, and "surface" has
 * its own bar for each chord, Ab1 then F1 then C2. The desk pairs close down there too, pad tone
 * from 1500 to 220.
 */
const track: Track = {
  title: "Black Water",
  tempo: 74,
  scale: "C D Eb F G Ab Bb",
  swing: { unit: 0.25, amount: 0.1 },
  seed: 503,
  echo: 0.75,
  tempi: [
    [164, 74],
    [180, 60],
  ],
  sections: [
    {
      name: "depth",
      harmony: "Cm9 | % | Abmaj9 | G7alt",
      desk: {
        pad: { tone: [200, 600], level: [-6, -1] },
        bass: { tone: [300, 900] },
        drums: { tone: [500, 2500] },
      },
      parts: {
        pad: hold({ from: "G3" }),
        bass: bass(riff, { force: 0.56 }),
        vibes: line("-:4 | -:2 G5:2 | -:4 | -:2 Eb6:.5 B5:1.5", { force: 0.42 }),
        drums: drums(none, none, bare, bare),
      },
    },
    {
      name: "patrol",
      harmony: water,
      desk: { pad: { tone: [500, 900], level: -3 }, drums: { level: [-3, 0] } },
      parts: {
        pad: hold({ from: "G3" }),
        bass: bass(riffOn, { force: 0.64 }),
        keys: chords("-:1.5 *:.5 -:.5 *?:1.5 | -:.5 *?:1 -:1 *:1.5", { force: 0.44, to: "A4" }),
        drums: drums(a, a, b, turn, a, b, a, turn),
        vibes: line(
          "-:4 | -:2.5 D6?:.5 C6?:.5 G5?:.5 | -:4 | -:4 | -:4 | -:2.5 Eb6?:.5 D6?:.5 Bb5?:.5 | -:4 | -:4",
          {
            force: 0.46,
          },
        ),
      },
    },
    {
      name: "lone trumpet",
      harmony: water,
      desk: { pad: { tone: [800, 1400], level: -2 }, keys: { level: -2 } },
      parts: {
        pad: hold({ from: "G3" }),
        bass: bass(riffOn, { force: 0.64 }),
        keys: chords("-:1.5 *:.5 -:.5 *?:1.5 | -:.5 *?:1 -:1 *:1.5", { force: 0.42, to: "A4" }),
        trumpet: line(tune, { force: 0.62 }),
        drums: drums(b, a, b, turn, b, a, b, turn),
      },
    },
    {
      name: "moon",
      harmony: "Ebmaj9 | Bb13 | Abmaj9 | Fm9 | Dbmaj9 | Abmaj9/C | Dm7b5 | G7alt",
      desk: {
        pad: { tone: [1300, 2600], level: 1 },
        strings: { level: [-4, 1] },
        drums: { level: -2 },
        piano: { level: -1 },
      },
      parts: {
        pad: hold({ from: "G3" }),
        strings: hold({ from: "G4", to: "D6", voices: 3, force: 0.5 }),
        bass: bass("1:2.5 5:.5 >:1 | 1:3 >:1", { force: 0.6 }),
        drums: drums(a, bare, a, b, a, bare, b, turn),
        piano: line(
          `Eb5:.5 Bb5:.5 F6:3 | D6:1.5 C6:.5 G5:2 | C5:.5 G5:.5 Eb6:3 | C6:1.5 Bb5:.5 G5:2 | F5:.5 Ab5:.5 Eb6:3 | C6:1.5 Bb5:.5 G5:2 | Ab5:1 F5:1 C6:2 | B5:4`,
          { force: 0.54 },
        ),
      },
    },
    {
      name: "undertow",
      harmony: "Cm9 | % | Abmaj9 | G7alt",
      desk: { pad: { tone: [1800, 400], level: [0, -4] }, strings: { level: [-2, -12] } },
      parts: {
        pad: hold({ from: "G3" }),
        strings: hold({ from: "G4", to: "D6", voices: 2, force: 0.4 }),
        bass: bass(riff, { force: 0.6 }),
        drums: drums(none, bare, bare, { ...bare, snare: "............o.oo" }),
        voice: line("-:4 | -:4 | Eb4:2 G4:1 Bb4:1 | B4:4", { force: 0.44 }),
      },
    },
    {
      name: "trumpet, against the strings",
      harmony: water,
      desk: { pad: { tone: [1400, 2400], level: -1 }, strings: { level: [1, 4] } },
      parts: {
        pad: hold({ from: "G3" }),
        bass: bass(riffOn, { force: 0.68 }),
        trumpet: line(tuneRising, { force: 0.7 }),
        keys: chords("-:1.5 *:.5 -:.5 *?:1.5 | -:.5 *?:1 -:1 *:1.5", { force: 0.46, to: "A4" }),
        strings: line("C5:4 | Bb4:4 | C5:3 Eb5:1 | F5:2 Eb5:2 | D5:4 | Eb5:3 D5:1 | C5:4 | Ab4:2 B4:2", {
          force: 0.54,
        }),
        drums: drums({ ...b, crash: "o..............." }, a, b, turn, b, a, b, turn),
      },
    },
    {
      name: "surface",
      harmony: "Abmaj9 | Fm9 | Cm9 | % | Abmaj9 | Cm9",
      desk: {
        pad: { tone: [1500, 220], level: [-1, -8] },
        drums: { level: [-2, -9], tone: [9000, 800] },
        strings: { level: [-2, -12] },
      },
      parts: {
        pad: hold({ from: "G3" }),
        strings: hold({ from: "G4", to: "D6", voices: 2, force: 0.42 }),
        bass: bass(
          "Ab1:.75 Eb2:.75 Bb2:2.5 | F1:.75 C2:.75 F2:2.5 | C2:.75 G2:.75 D3:2.5 | C2:4 | Ab1:4 | C2:4",
          {
            force: 0.54,
          },
        ),
        trumpet: line("-:1 G5:2 Eb5:1 | C5:3 -:1 | -:4 | -:4 | -:4 | -:4", { force: 0.5 }),
        vibes: line("-:4 | -:4 | -:2.5 D6?:.5 C6?:.5 G5?:.5 | -:4 | -:2 Eb6?:2 | -:1 D6?:3", { force: 0.42 }),
        drums: drums(a, bare, bare, bare, none, none),
      },
    },
  ],
};

export default track;
