/**
 * Deck Lights. F minor, 84, swung eighths and brushes; the last bar open, on a ship. An upright bass, the electric piano
 * and a hollow guitar whose tune starts after the beat and never hurries. The trumpet has the theme in the middle, late and in passing.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * Bars 4 and 8 hold two chords of two beats each. The tunes, the four pattern and comp are all
 * laid out so that something new happens on beat three of those bars.
 */
const lights = "Fm9 | Dbmaj9 | Bbm9 | Gm7b5 C7alt | Fm9 | Abmaj9/Eb | Dbmaj7#11 | C7sus C7alt";
/**
 * Bars 3, 4, 5 and 8 match lights, with both split bars in the same places. That lets tuneLoose,
 * comp and four carry over unchanged into "guitar, home".
 */
const lightsTurned = "Dbmaj7#11 | Abmaj9/C | Bbm9 | Gm7b5 C7alt | Fm9 | Cm7 | Dbmaj9 | C7sus C7alt";
/**
 * Waits a full beat before most phrases. In bar 4 Db5 and Bb4 sit in Gm7b5, then Ab4 and E4 fall
 * under C7alt; E natural is its third, though the scale has Eb, so the spelling matters.
 */
const tune = `-:1 C5:.5 Eb5:.5 G5:1.5 F5:.5 | Eb5:.5 C5:.5 Ab4:2 -:1 | -:1 F5:.5 Db5:.5 C5:1.5 Bb4:.5 | Db5:1 Bb4:1 Ab4:1 E4:1 |
  -:1 C5:.5 Eb5:.5 G5:1.5 Ab5:.5 | Bb5:1 G5:.5 Eb5:.5 C5:2 | -:.5 F5:.5 G5:.5 F5:.5 Eb5:1 C5:1 | F4:1 G4:1 Ab4:2`;
/**
 * The added G4 starts the first phrase half a beat sooner than in tune, but the peak stays near
 * beat three: F#5?:.125 falls on the beat and G5 follows with 1.375, the two filling the 1.5 that
 * G5 had. Bar 6 does the same with B4?:.125 and C5:.875, a full beat between them.
 */
const tuneLoose = `-:.5 G4:.5 C5:.5 Eb5:.5 F#5?:.125 G5:1.375 F5:.5 | Eb5:.5 C5:.5 Ab4:1 -:.5 F5:.5 Eb5:.5 C5:.5 | -:1 F5:.5 Db5:.5 C5:1 Ab4:.5 Bb4:.5 | Db5:.5 F5:.5 Db5:1 Bb4:.5 Ab4:.5 E4:1 |
  -:1 C5:.5 Eb5:.5 G5:.5 Ab5:.5 C6:1 | Bb5:1 G5:.5 Eb5:.5 B4?:.125 C5:.875 Eb5:1 | -:.5 F5:.5 G5:.5 Ab5:.5 G5:.5 Eb5:.5 C5:1 | Bb4:1 G4:1 Ab4:2`;

/**
 * Two long swirls, on beats one and three, with the pedal on two and four. The fuller brush
 * patterns below keep both strings as they are and add to them, so bars can be swapped without a
 * jolt.
 */
const soft = { swirl: "x.......x.......", pedal: "....o.......o..." };
/**
 * Sixteen characters to the bar. The ride has a light stroke at index 7 and 15, the last quarter
 * of a beat before three and before the next bar, and the snare stays mostly around beat four.
 */
const time = {
  swirl: "x.......x.......",
  snare: "......,.....o.,.",
  pedal: "....o.......o...",
  ride: "o...x..,o...x..,",
};
/**
 * Same swirl, pedal and ride as time. Only the snare moves, to index 2, 10 and 12, so alternating
 * the two varies the comping while the timekeeping stays level.
 */
const timeB = {
  swirl: "x.......x.......",
  snare: "..,.......o.o...",
  pedal: "....o.......o...",
  ride: "o...x..,o...x..,",
};
/**
 * Ends a phrase of four or eight bars. The ride stops after index 8, and the slaps at 12, 14 and
 * 15 have the last beat nearly to themselves.
 */
const close = {
  swirl: "x.......x.......",
  slap: "............o.o,",
  pedal: "....o.......o...",
  ride: "o...x..,o.......",
};
/**
 * A soft kick under the brushes, in a drums part of its own that band sets 9 lower. Both strike
 * beat one; the second touch moves between index 10 and index 6 so that the bars do not repeat
 * exactly.
 */
const feet = { kick: "o.........,....." },
  feetB = { kick: "o.....,........." };
/**
 * Mostly longer notes, for the sections with the plainer tune and the trumpet. The numbers are
 * chord degrees, so the two bars follow lights and the harmony of "over the rail" alike.
 */
const two = "1:1.5 5:.5 1:1 >:1 | 1:2 5:1 >:1";
/**
 * One note to each beat. The fourth bar goes back to 1 on beat three because the harmony has a
 * second chord there, Gm7b5 to C7alt in bar 4 and C7sus to C7alt in bar 8. Placed elsewhere in the
 * cycle, that bar would miss the change.
 */
const four = "1:1 3:1 5:1 >:1 | 1:1 5:1 8:1 >:1 | 1:1 5:1 3:1 >:1 | 1:1 >:1 1:1 >:1";
/**
 * Four bars of 4 beats, mostly entering off the beat: the first chord comes at 1.5, the third
 * bar's at .5. Only the fourth bar plays on one and three, *:2 and then *?:1.5, which meets both
 * chords of the split bars.
 */
const comp = "-:1.5 *:1 -:.5 *?:1 | *:.75 -:1.75 *?:1.5 | -:.5 *?:1 -:1 *:1.5 | *:2 *?:1.5 ^*?:.5";

/**
 * The 48 bars make 192 beats. The tempi keep 84 up to 176, the fifth bar of "last lamp", and reach
 * 62 at 192, exactly the end, so a bar added anywhere has to be added to both numbers. Swing works
 * on .5, half a beat, twice the step of the drum strings. In "keys alone with the sea" the + joins
 * notes struck together, and Bb4+E5 comes on beat three to sound the third of C7alt. In "last
 * lamp" bass and keys both restrike on beat three of the split second bar.
 */
const track: Track = {
  title: "Deck Lights",
  tempo: 84,
  scale: "F G Ab Bb C Db Eb",
  swing: { unit: 0.5, amount: 0.24 },
  seed: 601,
  echo: 1,
  tempi: [
    [176, 84],
    [192, 62],
  ],
  band: { drums: { gain: -9 } },
  sections: [
    {
      name: "first lamp",
      harmony: "Fm9 | Dbmaj9 | Bbm9 | C7sus",
      desk: { keys: { tone: [1400, 3800] } },
      parts: {
        keys: chords("*:2 2?:.5 3?:.5 4?:1 | *:3 -:1 | *:2 3?:.5 2?:.5 1?:1 | *:4", { force: 0.5 }),
        brushes: drums({ swirl: "................" }, { swirl: "................" }, soft, soft),
        upright: bass("1:4 | 1:3 >:1", { force: 0.46, start: 2 }),
      },
    },
    {
      name: "guitar",
      harmony: lights,
      parts: {
        keys: chords(comp, { force: 0.46, to: "A4" }),
        hollow: line(tune, { force: 0.6 }),
        upright: bass(two, { force: 0.58 }),
        brushes: drums(soft, soft, time, close, time, timeB, time, close),
        drums: drums(feet, feetB),
      },
    },
    {
      name: "guitar, looser",
      harmony: lights,
      desk: { pad: { tone: [300, 900], level: [-8, -3] } },
      parts: {
        keys: chords(comp, { force: 0.5, to: "A4" }),
        hollow: line(tuneLoose, { force: 0.64 }),
        upright: bass(`${four}`, { force: 0.6 }),
        pad: hold({ from: "Ab3", voices: 3 }),
        brushes: drums(time, timeB, time, close),
        drums: drums(feet, feetB, feet, feet),
      },
    },
    {
      name: "over the rail",
      harmony: "Bbm9 | Eb13 | Abmaj9 | Dbmaj9 | Gbmaj9 | Dbmaj9/F | Gm7b5 | C7sus C7alt",
      desk: { pad: { tone: [900, 1900], level: -1 }, strings: { level: [-4, 0] }, hollow: { level: -1 } },
      parts: {
        keys: chords("*:1.5 -:.5 *?:2 | -:.5 *:1.5 -:.5 *?:1.5", { force: 0.46, to: "A4" }),
        strings: hold({ from: "F4", to: "C6", voices: 3, force: 0.46 }),
        pad: hold({ from: "Ab3", voices: 3 }),
        trumpet: line(
          `-:.5 Bb3:.5 F4:1 C5:2 | Bb4:1 G4:1 F4:2 | -:.5 Ab4:.5 Eb5:1 Bb5:2 | Ab5:1 F5:.5 Eb5:2.5 | -:.5 Bb4:.5 Db5:1 Ab5:2 | F5:1 Eb5:.5 C5:2.5 | Db5:1 F5:1 Bb4:2 | G4:1 Bb4:1 Ab4:2`,
          { force: 0.6 },
        ),
        hollow: line(
          "-:4 | -:2.5 D5?:.5 C5?:.5 Bb4?:.5 | -:4 | -:2.5 C5?:.5 Eb5?:.5 F5?:.5 | -:4 | -:2.5 Ab4?:.5 C5?:.5 F5?:.5 | -:4 | -:4",
          { force: 0.52 },
        ),
        upright: bass(two, { force: 0.58 }),
        brushes: drums(time, soft, timeB, soft, time, soft, timeB, close),
        drums: drums(feet, feetB),
      },
    },
    {
      name: "keys alone with the sea",
      harmony: "Fm9 | Dbmaj9 | Bbm9 | C7sus C7alt",
      desk: { pad: { tone: [1200, 400], level: [-3, -9] } },
      parts: {
        keys: line(
          "Ab4+C5+G5:1.5 F5:.5 Eb5:1 C5:1 | F4+Ab4+C5:2 Eb5:.5 F5:.5 Ab5:1 | Db5+F5:1.5 C5:.5 Ab4:2 | G4+Bb4:2 Bb4+E5:2",
          { force: 0.54 },
        ),
        pad: hold({ from: "Ab3", voices: 3 }),
        upright: bass("1:4 | 1:3 >:1", { force: 0.5 }),
        brushes: drums({ swirl: "x..............." }, { swirl: "x.......o......." }, soft, close),
      },
    },
    {
      name: "guitar, home",
      harmony: lightsTurned,
      desk: { pad: { tone: [900, 1500], level: -2 }, strings: { level: -2 } },
      parts: {
        keys: chords(comp, { force: 0.52, to: "A4" }),
        hollow: line(tuneLoose, { force: 0.68 }),
        trumpet: line("-:4 | -:2 C5?:1 Ab4?:1 | -:4 | -:4 | -:4 | -:2 G4?:1 Bb4?:1 | C5?:4 | Bb4?:2 Ab4?:2", {
          force: 0.46,
        }),
        strings: hold({ from: "F4", to: "C6", voices: 3, force: 0.44 }),
        upright: bass(`${four}`, { force: 0.62 }),
        pad: hold({ from: "Ab3", voices: 3 }),
        brushes: drums(time, timeB, time, close, timeB, time, timeB, close),
        drums: drums(feet, feetB, feet, feet),
      },
    },
    {
      name: "last lamp",
      harmony: "Dbmaj9 | Gm7b5 C7alt | Fm9 | Dbmaj9 | Bbm9 | C7sus | Fm69 | Fm69",
      desk: {
        keys: { tone: [4800, 1400] },
        pad: { tone: [1200, 250], level: [-3, -10] },
        brushes: { level: [0, -8] },
      },
      parts: {
        keys: chords("*:1.5 -:.5 *?:2 | *:2 *:2 | *:3 3?:1 | *:4 | *:2 2?:.5 3?:1.5 | *:4 | *:4 | *?:4", {
          force: 0.48,
        }),
        hollow: line(
          "-:1 F5:.5 Eb5:.5 C5:2 | Db5:1 Bb4:1 Ab4:1 E4:1 | -:1 C5:.5 Eb5:.5 G5:2 | ~:4 | -:1 F5:.5 Db5:.5 C5:2 | -:4 | -:.5 F4:.75 C5:.75 G5:2 | ~:4",
          { force: 0.54 },
        ),
        pad: hold({ from: "Ab3", voices: 3 }),
        upright: bass("1:3 >:1 | 1:2 1:2 | 1:4 | 1:3 >:1 | 1:4 | 1:4 | 1:4 | 1:4", { force: 0.52 }),
        brushes: drums(
          time,
          close,
          soft,
          soft,
          soft,
          soft,
          { swirl: "o..............." },
          { swirl: "................" },
        ),
        drums: drums(feet, feetB, feet, feet, feet, feet, feet, { kick: "................" }),
      },
    },
  ],
};

export default track;
