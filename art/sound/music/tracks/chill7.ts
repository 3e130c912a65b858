/**
 * First Light. D major, 70: the theme of the first track with the sun on it. Strings breathe before anything moves, the
 * piano has the theme in the major, the trumpet takes its mute's shadow along, and the drums come only for the middle.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * The last bar holds two chords, and the theme is cut to fit: its C#5 waits for the second half,
 * since C# is the third that A9 has and A9sus holds back. Moved earlier, it would rub against the
 * suspended D.
 */
const light = "Dadd9 | Bm9 | Gmaj9 | A9sus | F#m7 | Bm9 | Em9 | A9sus A9";
const lightTurned = "Gmaj9 | F#m7 | Bm9 | Em9 | Dadd9/F# | Gmaj9 | Em9 | A9sus A9";
const theme = `D4:.75 A4:.75 E5:2.5 | ~:1 D5:.5 C#5:.5 A4:2 | D4:.75 A4:.75 F#5:2.5 | ~:1 E5:.5 D5:.5 B4:2 | A4:.75 C#5:.75 A5:2.5 | ~:1 F#5:.5 E5:.5 D5:2 | B4:.75 D5:.75 G5:1.5 F#5:1 | E5:2 C#5:2`;
/**
 * Keeps the opening D A E but climbs where theme falls back: bar two ends on F#5, the root of its
 * F#m7 in lightTurned, and the peak moves from A5 in bar five to B5 in bar six.
 */
const themeWide = `D4:.75 A4:.75 E5:2.5 | ~:1 D5:.5 C#5:.5 F#5:2 | D5:.75 A4:.75 F#5:2.5 | ~:1 E5:.5 D5:.5 E5:1 B4:1 | A4:.75 E5:.75 A5:2.5 | ~:1 B5:.5 A5:.5 F#5:2 | G5:1.5 F#5:.5 E5:1 D5:1 | E5:2 A4:2`;
/**
 * No note is shorter than a beat, so the strings stay calm under the trumpet's eighths. The
 * closing D5 is the suspended note of A9sus and gives way to E5 as A9 comes.
 */
const counter = "F#5:4 | C#5:3 E5:1 | F#5:2 D5:2 | E5:2 G5:2 | F#5:2 E5:2 | F#5:3 D5:1 | G5:4 | D5:2 E5:2";
/**
 * Two bars of accompaniment, numbered instead of named so that they follow whatever chord is
 * there. Under the piano's own theme they lie between D3 and B4; with the trumpet on top the same
 * figure moves up exactly an octave.
 */
const left = "0:.5 1:.5 2:.5 3:.5 4:1 2:1 | 0:.5 2:.5 3:.5 4:.5 3:2";

const dawn = { kick: "x...............", hat: "..,...,...,...,." };
/**
 * Half time: the one full snare stroke falls on step 8, the third beat, and the ghosts on 6 and 14
 * fill the gaps around it.
 */
const day = {
  kick: "X.........x.....",
  snare: "........x.......",
  hat: "x.o.x.o.x.o.x.o.",
  ghost: "......,.......,.",
};
/**
 * Both ghosts of day are replaced, the one on 6 by a light kick and the one on 14 by the open hat,
 * for which the closed hat leaves its place free.
 */
const dayB = {
  kick: "X.....o...x.....",
  snare: "........x.......",
  hat: "x.o.x.o.x.o.x...",
  open: "..............o.",
  ghost: "...,............",
};
/**
 * The groove of day holds up to the snare on 8, then the hat stops and the last beat is filled in
 * sixteenths: snare 12, tom 13, snare 14 and 15.
 */
const fill = {
  kick: "X.........x.....",
  snare: "........x...o.oo",
  hat: "x.o.x.o.x.......",
  tom: ".............o..",
};
const none = { hat: "................" };

/**
 * The sections make 42 bars, 168 beats, and tempi counts in beats: 16 is where the piano section
 * begins and 168 is the very end, so a section of another length means moving these points. In
 * "what the night was" Bbmaj9 and Gm69 leave the scale and the cello goes with them on F4 and Bb3;
 * change chords and notes together. The last two bars of "after" quote the theme's opening by hand
 * and come to rest on D5.
 */
const track: Track = {
  title: "First Light",
  tempo: 70,
  scale: "D E F# G A B C#",
  swing: { unit: 0.25, amount: 0.08 },
  seed: 809,
  echo: 0.75,
  tempi: [
    [0, 64],
    [16, 70],
    [150, 70],
    [168, 50],
  ],
  sections: [
    {
      name: "before",
      harmony: "Gmaj9 | Dadd9/F# | Em9 | A9sus",
      desk: { strings: { level: [-6, 0] }, pad: { tone: [250, 800], level: [-8, -3] } },
      parts: {
        strings: hold({ from: "D4", to: "B5", voices: 4, force: 0.44 }),
        pad: hold({ from: "A3", voices: 3 }),
        piano: line("-:4 | -:4 | -:2 D5:.75 A5:.75 E6:.5 | ~:4", { force: 0.4 }),
      },
    },
    {
      name: "piano",
      harmony: light,
      desk: { strings: { level: [-9, -4] }, pad: { tone: [700, 1000], level: -4 } },
      parts: {
        piano: [
          line(theme, { force: 0.6 }),
          chords(left, { from: "D3", to: "B4", pedal: true, force: 0.34 }),
        ],
        pad: hold({ from: "A3", voices: 3 }),
        strings: hold({ from: "D4", to: "B5", voices: 3, force: 0.4 }),
        bass: bass("1:4 | 1:3 >:1", { force: 0.48, start: 4 }),
        drums: drums(none, none, none, none, dawn, dawn, dawn, { ...dawn, snare: "............,.oo" }),
      },
    },
    {
      name: "trumpet",
      harmony: light,
      desk: { strings: { level: [-4, 0] }, pad: { tone: [1000, 1700], level: -2 }, piano: { level: -3 } },
      parts: {
        trumpet: line(theme, { force: 0.62 }),
        keys: chords("*:1.5 -:.5 *?:2 | -:.5 *:1.5 -:.5 *?:1.5", { force: 0.46, to: "A4" }),
        piano: chords("-:2 2?:.5 3?:.5 4?:1 | -:2.5 4?:.5 5?:1", { from: "F#4", to: "D6", force: 0.4 }),
        pad: hold({ from: "A3", voices: 3 }),
        strings: hold({ from: "D4", to: "B5", voices: 3, force: 0.46 }),
        bass: bass("1:2.5 5:.5 >:1 | 1:2 5:1 >:1", { force: 0.58 }),
        drums: drums(day, day, dayB, day, day, day, dayB, fill),
      },
    },
    {
      name: "what the night was",
      harmony: "Bm9 | F#m7/A | Gmaj9 | Dadd9/F# | Em9 | Bbmaj9 | Gm69 | A7sus A7",
      desk: { strings: { level: 1 }, pad: { tone: [1800, 2700], level: 0 }, drums: { level: -1 } },
      parts: {
        cello: line(
          `F#4:1.5 E4:.5 D4:1 B3:1 | C#4:1.5 D4:.5 A3:2 | B3:1 D4:1 A4:2 | ~:1 G4:.5 F#4:.5 D4:2 | E4:1.5 F#4:.5 G4:1 B4:1 | A4:2 F4:2 | E4:1 D4:1 Bb3:2 | A3:1 D4:1 C#4:2`,
          { force: 0.68 },
        ),
        strings: hold({ from: "F#4", to: "D6", voices: 3, force: 0.52 }),
        keys: chords("*:1.5 -:.5 *?:2 | -:.5 *:1.5 -:.5 *?:1.5", { force: 0.46, to: "A4" }),
        pad: hold({ from: "A3", voices: 3 }),
        bass: bass("1:2.5 5:.5 >:1 | 1:3 >:1", { force: 0.6 }),
        drums: drums(dayB, day, dayB, day, dayB, day, dawn, fill),
      },
    },
    {
      name: "all in the light",
      harmony: lightTurned,
      desk: { strings: { level: 4 }, pad: { tone: [2200, 3200], level: 0 }, piano: { level: -1 } },
      parts: {
        trumpet: line(themeWide, { force: 0.72 }),
        strings: line(counter, { force: 0.62 }),
        piano: chords(left, { from: "D4", to: "B5", pedal: true, force: 0.42 }),
        keys: chords("*:1.5 -:.5 *?:2 | -:.5 *:1.5 -:.5 *?:1.5", { force: 0.5, to: "A4" }),
        pad: hold({ from: "A3", voices: 3 }),
        bass: bass("1:2.5 5:.5 >:1 | 1:2 5:1 >:1", { force: 0.64 }),
        drums: drums({ ...dayB, crash: "o..............." }, day, dayB, day, dayB, day, dayB, day),
      },
    },
    {
      name: "after",
      harmony: "Gmaj9 | Dadd9/F# | Em9 | A9sus | Gmaj9 | Dadd9",
      desk: {
        strings: { level: [0, -7] },
        pad: { tone: [1800, 300], level: [-1, -8] },
        drums: { level: [-3, -10], tone: [9000, 900] },
      },
      parts: {
        piano: [
          line("-:2 F#5:1 D5:1 | A4:4 | -:2 G5:1 F#5:1 | E5:4 | D4:.75 A4:.75 E5:2.5 | ~:1 D5:3", {
            force: 0.52,
          }),
          chords("0:.5 1:.5 2:.5 3:.5 4:2 | 0:1 2:1 3:2", { from: "D3", to: "A4", pedal: true, force: 0.34 }),
        ],
        strings: hold({ from: "D4", to: "B5", voices: 4, force: 0.44 }),
        pad: hold({ from: "A3", voices: 3 }),
        bass: bass("1:4", { force: 0.5 }),
        drums: drums(dawn, dawn, { kick: "o..............." }, { kick: "o..............." }, none, none),
      },
    },
  ],
};

export default track;
