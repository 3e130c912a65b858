/**
 * Ready Room. D minor, 78, the late off-beats of tired people. The theme of the whole set in its plain form:
 * two leaps up and a long note that hangs over the next bar, then two steps down. The felt piano tries it, the
 * muted trumpet says it, the guitar answers from the middle part, and all bring it home.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * Eight bars, so each section that uses it is 32 beats long, and a full tune over it needs eight
 * bars too. Chords in one bar share it evenly, two beats each for A7sus and A7b9, unless lengths
 * are given, as in `C9sus:1 C9:3`. `Fmaj9/A` changes only the bass note, not the tones of the
 * chord.
 */
const theme = "Dm9 | Bbmaj7#11 | Gm9 | C9sus:1 C9:3 | Fmaj9/A | Bbmaj9 | Gm9 | A7sus A7b9";
/** The same tune over other ground: its first note is now a third, its long one hangs higher. */
const home = "Bbmaj7#11 | Fmaj9/A | Gm9 | C9sus:1 C9:3 | Am7 | Dm9 | Em7b5 A7b9 | Dm69";

/**
 * Every bar must add up to four beats, so a note that hangs over the bar line is written in two
 * pieces: E5 has 2.5 beats, and `~:1` makes it 3.5. A long note ends a phrase only once the phrase
 * has more than three notes. E5 is the third and does not, so the first phrase runs on to F5, its
 * ninth note and its top: the opening D4 loses 0.12 in strength, F5 gains 0.05.
 */
const tune = `D4:.75 A4:.75 E5:2.5 | ~:1 D5:.5 C5:.5 A4:2 | D4:.75 A4:.75 F5:2.5 | ~:1 E5:.5 D5:.5 C5:2 |
  A4:.75 C5:.75 G5:2.5 | ~:1 F5:.5 E5:.5 D5:2 | Bb4:.75 D5:.75 C5:2.5 | ~:1 Bb4:.5 A4:2.5`;
/**
 * Each short soft note takes its 0.125 from the long note after it, 2.375 instead of 2.5, so the
 * bar stays full. It also shifts the phrasing: E5 is now the fourth note and, held for 3.375
 * beats, closes the first phrase, where the plain tune runs on.
 */
const tuneTurned = `D4:.75 A4:.75 D5?:.125 E5:2.375 | ~:1 D5:.5 C5:.5 A4:1 G4:.5 A4:.5 | D4:.75 A4:.75 E5?:.125 F5:2.375 | ~:1 E5:.5 D5:.5 C5:1 D5:.5 E5:.5 |
  C5:.75 E5:.75 F5?:.125 G5:2.375 | ~:1 A5:.5 F5:.5 D5:1.5 C5:.5 | Bb4:.75 D5:.75 C5:1 Bb4:.5 G4:1 | A4:3 -:1`;

/**
 * Sixteen marks, one for each sixteenth. The hat stands on steps 2, 6, 10 and 14, counted from 0,
 * which is halfway through each beat.
 */
const rest = { hat: "..o...o...o...o.", kick: "x..............." };
/**
 * Swing delays only the odd steps. The kick on step 7, written at beat 1.75, sounds at 1.79 with
 * an amount of 0.16, together with the ghost note there; the hat has even steps only and stays
 * straight. Sections that add a drum spread this object into a new one, so the shared bar stays as
 * it is.
 */
const a = {
  kick: "X......x..x.....",
  snare: "....x.......x...",
  ghost: ".......,.,......",
  hat: "x.o.x.o.x.o.x.o.",
};
/**
 * The open hat has step 14 to itself, as the closed one stops after step 12. The kick on step 15
 * leads into the first beat of the next bar.
 */
const b = {
  kick: "X..o......x....o",
  snare: "....x.......x...",
  ghost: "..........,...,.",
  hat: "x.o.x.oox.o.x...",
  open: "..............,.",
};
/**
 * There is no hat strip here: the ride keeps time and the pedal falls together with the snare on
 * steps 4 and 12.
 */
const c = {
  kick: "X......x..x.....",
  snare: "....x.......x...",
  ghost: ".........,....,.",
  ride: "x...o.,.x...o.,.",
  pedal: "....,.......,...",
};
/**
 * The last beat is a fill, one stroke on each sixteenth: snare on 12, tom on 13, low on 14, snare
 * on 15. The hat leaves off after step 12 to make room for it.
 */
const turn = {
  kick: "X......x..x..o..",
  snare: "....x.......x..o",
  ghost: ".......,.,....,.",
  hat: "x.o.x.o.x.o.o...",
  tom: ".............o..",
  low: "..............x.",
};
/**
 * The rim takes the place of the snare on steps 4 and 12. The last bar of "theme, tried" adds a
 * snare on top, on steps 12, 14 and 15.
 */
const half = {
  kick: "X.........o.....",
  rim: "....o.......o...",
  hat: "..o...o...o...o.",
  ride: "x.......o.......",
};

/**
 * Four bars that go round twice in a section of eight. Voices count from 0 at the bottom, so `3`
 * is the top one of four. `^*?:.75` starts at 3.25 and ends on the bar line, so it takes the next
 * bar's chord and sounds for 1.75 beats. Other strokes stop with their chord: in the theme's
 * fourth bar `*:1` starts at 0.5, but C9sus ends at 1, which leaves it half a beat.
 */
const comp = `*:1.25 -:.5 *?:1 -:.5 3?:.75 | -:.5 *:1.5 -:.75 1+2?:.5 ^*?:.75 | *:1.25 -:.5 *?:1.25 2?:.5 3?:.5 | -:.5 *:1 -:.25 *?:.75 -:.5 0+1?:1`;

/**
 * The sections have 4, 8, 8, 8, 4, 8 and 6 bars, 184 beats together, and `tempi` counts in those
 * beats: the last three bars slow down from 78 to 62, with 70 reached at beat 178. The entry at
 * 172 repeats the old tempo on purpose, because the tempo moves evenly between entries and would
 * otherwise sink from the very first beat. Adding or removing bars means moving both entries.
 */
const track: Track = {
  title: "Ready Room",
  tempo: 78,
  scale: "D E F G A Bb C",
  swing: { unit: 0.25, amount: 0.16 },
  seed: 100,
  echo: 0.75,
  tempi: [
    [172, 78],
    [184, 62],
  ],
  sections: [
    {
      name: "lamp",
      harmony: "Dm9 | Bbmaj7#11 | Gm9 | A7sus",
      desk: { keys: { tone: [900, 3200], level: [-4, 0] }, pad: { tone: [300, 700], level: [-9, -4] } },
      parts: {
        keys: chords("*:2.5 2?:.5 3?:1 | *:2 1?:.5 2?:.5 3?:1 | *:2.5 2?:.5 3?:1 | *:3 -:1", { force: 0.5 }),
        pad: hold({ from: "A3", voices: 3 }),
        piano: line("-:4 | -:4 | -:2 D5:.75 A5:.75 E6:.5 | ~:3 -:1", { force: 0.34 }),
      },
    },
    {
      name: "theme, tried",
      harmony: theme,
      desk: { pad: { tone: [600, 900], level: -4 }, drums: { level: [-5, -2], tone: [500, 5000] } },
      parts: {
        keys: chords(comp, { force: 0.46, to: "A4" }),
        pad: hold({ from: "A3", voices: 3 }),
        piano: line(tune, { force: 0.56 }),
        bass: bass("1:3 -:1 | 1:2.5 -:.5 >:1 | 1:3 -:1 | 1:1.5 5:1 >:1.5", { force: 0.55 }),
        drums: drums(rest, rest, rest, half, half, half, half, { ...half, snare: "............o.oo" }),
      },
    },
    {
      name: "theme, said",
      harmony: theme,
      desk: { pad: { tone: [900, 1400], level: -2 } },
      parts: {
        keys: chords(comp, { force: 0.54, to: "A4" }),
        pad: hold({ from: "A3", voices: 3 }),
        trumpet: line(tuneTurned, { force: 0.6 }),
        bass: bass(
          "1:1.5 -:.25 8?:.25 5:1 >:1 | 1:2 -:.5 5:.5 7?:.5 >:.5 | 1:1.5 1?:.5 5:1 >:1 | 1:1 3:1 5:1 >:1",
          {
            force: 0.62,
          },
        ),
        drums: drums(a, b, a, turn, a, b, a, turn),
        piano: line(
          "-:4 | -:2 -:.5 F5?:.5 E5?:.5 C5?:.5 | -:4 | -:2.5 G5?:.5 E5?:.5 D5?:.5 | -:4 | -:4 | -:4 | -:1 C#5:.5 E5:.5 G5:.5 Bb5:1.5",
          { force: 0.4 },
        ),
      },
    },
    {
      name: "answer",
      harmony: "Bbmaj9 | C69 | Am7 | Dm9 | Gm9 | Ebmaj9 | Em7b5 | A7sus A7alt",
      desk: { pad: { tone: [1400, 2300], level: 0 }, strings: { level: [-6, 0] } },
      parts: {
        keys: chords("*:1.5 -:.5 *?:1.5 2?:.5 | -:.5 *:1.5 -:.5 *?:1.5", { force: 0.5, to: "A4" }),
        pad: hold({ from: "A3", voices: 3 }),
        strings: hold({ from: "F4", to: "D6", voices: 3, force: 0.5 }),
        guitar: line(
          `-:.5 F5:.5 F5:.5 E5:.5 D5:1 C5:1 | D5:1.5 E5:.5 G4:2 | -:.5 E5:.5 E5:.5 D5:.5 C5:1 A4:1 | C5:1.5 D5:.5 F4:2 |
          -:.5 D5:.5 D5:.5 C5:.5 Bb4:1 A4:1 | Bb4:1.5 C5:.5 D5:2 | -:.5 G5:.5 F5:.5 E5:.5 D5:1 Bb4:1 | A4:3 -:1`,
          { force: 0.62 },
        ),
        bass: bass("1:1.5 5:.5 8?:.5 5:.5 >:1 | 1:2 5:1 >:1", { force: 0.62 }),
        drums: drums(c, c, c, turn, c, c, c, turn),
      },
    },
    {
      name: "alone",
      harmony: "Dm9 | Bbmaj9 | Gm9 | A7sus",
      desk: {
        pad: { tone: [2000, 500], level: [-2, -8] },
        keys: { tone: [3000, 1200] },
        strings: { level: [0, -9] },
      },
      parts: {
        keys: chords("*:4 | *:3 3?:1 | *:4 | *:4", { force: 0.44 }),
        pad: hold({ from: "A3", voices: 3 }),
        strings: hold({ from: "A4", to: "D6", voices: 2, force: 0.4 }),
        piano: line(
          "D5:.75 A4:.75 E4:2.5 | ~:1 F4:.5 G4:.5 A4:2 | D5:.75 A4:.75 G4:2.5 | ~:1 E4:.5 F4:.5 A4:2",
          { force: 0.5 },
        ),
        drums: drums({ hat: "................" }, rest, rest, {
          rim: "....o...o...o.o.",
          kick: "............o.o.",
          hat: "..o...o...o...o.",
        }),
      },
    },
    {
      name: "theme, together",
      harmony: home,
      desk: { pad: { tone: [1300, 2600], level: 0 }, strings: { level: [0, 4] }, piano: { level: -2 } },
      parts: {
        keys: chords(comp, { force: 0.56, to: "A4" }),
        pad: hold({ from: "A3", voices: 3 }),
        trumpet: line(
          `D4:.75 A4:.75 E5:2.5 | ~:1 D5:.5 C5:.5 A4:2 | D4:.75 A4:.75 F5:2.5 | ~:1 E5:.5 D5:.5 C5:2 | C5:.75 E5:.75 G5:2.5 | ~:1 F5:.5 E5:.5 D5:2 | Bb4:.75 D5:.75 C#5:1.5 E5:1 | D5:3 -:1`,
          { force: 0.68 },
        ),
        strings: line(
          `A5:3 G5:1 | A5:2 F5:2 | G5:3 A5:1 | G5:4 | A5:2 C6:2 | D6:3 C6:1 | Bb5:2 G5:2 | A5:4`,
          { force: 0.56 },
        ),
        piano: chords("-:2 2?:.5 3?:.5 4?:.5 5?:.5 | -:2.5 5?:.5 4?:.5 3?:.5", {
          from: "E4",
          to: "C6",
          force: 0.36,
        }),
        bass: bass(
          "1:1.5 -:.25 8?:.25 5:1 >:1 | 1:2 -:.5 5:.5 7?:.5 >:.5 | 1:1.5 1?:.5 5:1 >:1 | 1:1 3:1 5:1 >:1",
          {
            force: 0.66,
          },
        ),
        drums: drums({ ...a, crash: "o..............." }, b, a, turn, a, b, turn, a),
      },
    },
    {
      name: "lamp out",
      harmony: "Bbmaj9 | Gm9 | Dm9 | Bbmaj7#11 | Gm9 A7sus | Dm69",
      desk: {
        pad: { tone: [1600, 250], level: [0, -8] },
        keys: { tone: [4200, 1100], level: [0, -3] },
        drums: { level: [-2, -8], tone: [12000, 900] },
      },
      parts: {
        keys: chords("*:1.5 -:.5 *?:2 | *:3 3?:1 | *:2 2?:1 3?:1 | *:4 | *:2 *?:2 | *:4", { force: 0.48 }),
        pad: hold({ from: "A3", voices: 3 }),
        bass: bass("1:3 >:1 | 1:3 >:1 | 1:4 | 1:4 | 1:2 1:2 | 1:4", { force: 0.5 }),
        trumpet: line("-:4 | -:4 | D4:.75 A4:.75 E5:2.5 | ~:1 D5:.5 C5:.5 A4:2", { force: 0.5 }),
        piano: line("-:4 | -:4 | -:4 | -:4 | -:1 D5:.75 A5:.75 E6:1.5 | ~:2 D6:2", { force: 0.4 }),
        drums: drums(
          half,
          half,
          rest,
          { kick: "o...............", hat: "..,...,........." },
          { hat: "................" },
          { hat: "................" },
        ),
      },
    },
  ],
};

/**
 * One wrong bar stops the whole track from being read: readScore throws on a bar that is not full,
 * a strip of the wrong length, an unknown chord or note name, or a tune with more bars than its
 * section. Fewer bars are fine, as with the last trumpet, four bars in a section of six.
 */
export default track;
