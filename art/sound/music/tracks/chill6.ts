/**
 * Formation. E dorian, 90, the proud one. Toms walk under a guitar that keeps four notes going; the horns have the theme,
 * the strings follow it a bar later, and the two lines fly side by side to the end.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * Eight bars, the length theme, follow and keepOn are written to. Am9 brings a C natural where the
 * scale has C#, hence the C4 and C5 of the melodies in bar five.
 */
const flight = "Em9 | Gadd9/D | Cmaj9 | D69 | Am9 | Bm7 | Cmaj7#11 | Dadd9";
/**
 * Makes the unchanged theme sound new: its opening E B F# is root, fifth and ninth over Em9, but
 * third, seventh and raised eleventh over Cmaj7#11. Both rows need eight bars, or the melody slips
 * off its chords.
 */
const flightTurned = "Cmaj7#11 | Bm7 | Am9 | D69 | Fmaj7#11 | Gmaj9/D | Cmaj9 | Dadd9";
/**
 * Each bar adds up to four beats, .75 + .75 + 2.5 in the first. A changed note has to suit both
 * flight and flightTurned. The break has the first two bars written out again, so an edit here
 * does not reach them.
 */
const theme = `E3:.75 B3:.75 F#4:2.5 | ~:1 E4:.5 D4:.5 B3:2 | E3:.75 B3:.75 G4:2.5 | ~:1 F#4:.5 E4:.5 D4:2 | C4:.75 E4:.75 B4:2.5 | ~:1 A4:.5 F#4:.5 D4:2 | E4:.75 F#4:.75 G4:1.5 B4:1 | A4:4`;
/**
 * The empty first bar makes the delay. Bars two to five copy the rhythm the theme had a bar
 * earlier, not its intervals; the half notes after them give up the chase, so that both lines
 * close together on a whole bar.
 */
const follow = `-:4 | B4:.75 D5:.75 A5:2.5 | ~:1 G5:.5 E5:.5 D5:2 | A4:.75 B4:.75 E5:2.5 | ~:1 D5:.5 C5:.5 E5:2 | D5:2 F#5:2 | E5:2 F#5:1 G5:1 | F#5:4`;
const keep =
  "E4:.5 G4:.5 A4:.5 B4:1 A4:.5 E4:1 | D4:.5 G4:.5 A4:.5 B4:1 A4:.5 G4:1 | E4:.5 G4:.5 A4:.5 B4:1 D5:.5 B4:1 | D4:.5 E4:.5 F#4:.5 A4:1 F#4:.5 E4:1";
/**
 * Brings keep to the eight bars of flight. The last A4 starts one and a half beats in and is
 * simply held, which leaves the rest of the bar to the drum fill.
 */
const keepOn = `${keep} | E4:.5 G4:.5 A4:.5 B4:1 A4:.5 E4:1 | D4:.5 F#4:.5 A4:.5 B4:1 A4:.5 F#4:1 | E4:.5 G4:.5 B4:.5 D5:1 B4:.5 G4:1 | D4:.5 E4:.5 F#4:.5 A4:2.5`;
/** The same, lighter: it leaves the first beat to the horns. */
const keepLight = `-:.5 G4:.5 B4:.5 E5:1 B4:.5 E4:1 | -:.5 A4:.5 B4:.5 D5:1 A4:.5 F#4:1 | -:.5 G4:.5 B4:.5 E5:1 C5:.5 A4:1 | -:.5 A4:.5 B4:.5 E5:1 B4:.5 A4:1 |
  -:.5 A4:.5 B4:.5 E5:1 B4:.5 A4:1 | -:.5 D5:.5 B4:.5 F#5:1 D5:.5 A4:1 | -:.5 G4:.5 B4:.5 D5:1 B4:.5 E5:1 | -:.5 A4:.5 D5:.5 E5:1 D5:.5 A4:1`;

const steps = { low: "x..o..x...o.....", tom: "............o.,." };
/**
 * One character is a sixteenth, counted here from 0. The kick takes over the strokes that the low
 * drum has in steps on 0 and 6, which is why low keeps just 3 and 10.
 */
const stepsKick = {
  kick: "X.....x.........",
  low: "...o......o.....",
  tom: "............o.,.",
  hat: "..o...o...o...o.",
};
const march = {
  kick: "X.....x...x.....",
  snare: "....x.......x...",
  ghost: "..,....,.,....,,",
  hat: "x.o.x.o.x.o.x.o.",
};
/**
 * Against march the last kick comes a sixteenth sooner, on 9, so the ghost stroke there goes and
 * the low drum answers on 10. The closed hat leaves 14 empty because the open one sounds there.
 */
const marchB = {
  kick: "X.....x..x......",
  snare: "....x.......x..,",
  ghost: "..,....,......,.",
  hat: "x.o.x.o.x.o.x...",
  open: "..............o.",
  low: "..........o.....",
};
const open = {
  kick: "X.....x...x.....",
  snare: "....x.......x...",
  ghost: "..,....,.,....,,",
  ride: "x...x...x...x.o.",
  low: "..............o.",
};
/**
 * From step 8 the hat and kick are out and each sixteenth has exactly one stroke: snare 8, tom 9,
 * snare 10, low 11, snare 12, tom 13, snare 14 and 15.
 */
const fill = {
  kick: "X.....x.........",
  snare: "....x...o.o.x.xx",
  hat: "x.o.x.o.........",
  tom: ".........o...o..",
  low: "...........o....",
};
const gather = {
  kick: "x.......x.......",
  ride: "x...o...........",
  snare: "........,.o.o.xx",
  tom: ".........o...o..",
  low: "...........o....",
};
const glide = { kick: "x...............", ride: "x...o...x...o...", rim: "............o..." };
/**
 * The drums calls list one pattern for each bar of harmony, so a bar without drums still needs
 * this entry to keep the later ones in place.
 */
const none = { hat: "................" };
/**
 * Numbers instead of note names let two bars serve flight and flightTurned alike. The second note
 * begins 1.5 beats in, on step 6, together with the kick of march, marchB, open and fill.
 */
const low = "1:1.5 1?:1 -:.5 5:.5 >:.5 | 1:1.5 1?:1 -:.5 8?:.5 >:.5";

/**
 * The sections make 52 bars, 208 beats, and tempi counts in beats: 200 is the seventh bar of the
 * break, where the drums fall silent. A section added or cut before it moves that point. Up to
 * "over the clouds" each pad tone starts where the last one ended, 700 to 700, 1100 to 1100, so
 * those values change in pairs.
 */
const track: Track = {
  title: "Formation",
  tempo: 90,
  scale: "E F# G A B C# D",
  seed: 701,
  echo: 0.75,
  tempi: [
    [200, 90],
    [216, 70],
  ],
  sections: [
    {
      name: "line up",
      harmony: "Em9 | % | Cmaj9 | D69",
      desk: { pad: { tone: [250, 700], level: [-8, -3] }, drums: { level: [-6, -2], tone: [600, 3000] } },
      parts: {
        pad: hold({ from: "B3", voices: 3 }),
        guitar: line(`-:4 | E4:.5 G4:.5 A4:.5 B4:2.5 | -:4 | D4:.5 E4:.5 F#4:.5 A4:2.5`, { force: 0.46 }),
        drums: drums(none, none, steps, steps),
      },
    },
    {
      name: "four notes",
      harmony: flight,
      desk: { pad: { tone: [700, 1100], level: -3 }, drums: { level: -2 } },
      parts: {
        pad: hold({ from: "B3", voices: 3 }),
        guitar: line(keepOn, { force: 0.56 }),
        bass: bass("1:3.5 >?:.5", { force: 0.54, start: 2 }),
        drums: drums(steps, steps, steps, steps, stepsKick, stepsKick, stepsKick, {
          ...stepsKick,
          snare: "............o.oo",
        }),
        keys: chords("*?:4 | -:2 *?:2", { force: 0.42, to: "A4" }),
      },
    },
    {
      name: "lead",
      harmony: flight,
      desk: { pad: { tone: [1100, 1700], level: -2 }, guitar: { level: -5 } },
      parts: {
        pad: hold({ from: "B3", voices: 3 }),
        guitar: line(keepOn, { force: 0.5 }),
        horns: line(theme, { force: 0.66 }),
        bass: bass(low, { force: 0.62 }),
        drums: drums(march, march, march, marchB, march, march, marchB, fill),
        keys: chords("*:1.5 -:1 *?:1.5", { force: 0.42, to: "A4" }),
      },
    },
    {
      name: "lead and wing",
      harmony: flightTurned,
      desk: { pad: { tone: [1700, 2600], level: 0 }, guitar: { level: -5 }, strings: { level: 4 } },
      parts: {
        pad: hold({ from: "B3", voices: 3 }),
        guitar: line(keepLight, { force: 0.5 }),
        horns: line(theme, { force: 0.7 }),
        strings: line(follow, { force: 0.62 }),
        bass: bass(low, { force: 0.66 }),
        drums: drums(open, open, open, marchB, open, open, open, fill),
      },
    },
    {
      name: "over the clouds",
      harmony: "Cmaj9 | Gadd9/B | Am9 | Em9 | Fmaj9 | Cmaj9/E | Dm9 | B7sus B7b9",
      desk: {
        pad: { tone: [2600, 1200], level: 0 },
        drums: { level: -3 },
        strings: { level: -2 },
        piano: { level: 0 },
      },
      parts: {
        pad: hold({ from: "G3" }),
        strings: hold({ from: "E4", to: "C6", voices: 3, force: 0.46 }),
        bass: bass("1:3 5?:1 | 1:3 >:1", { force: 0.54 }),
        drums: drums(glide, glide, glide, glide, glide, glide, glide, gather),
        piano: line(
          `G5:1.5 E5:.5 D5:1 B4:1 | D5:1.5 B4:.5 G4:2 | E5:1.5 C5:.5 B4:1 G4:1 | B4:1.5 D5:.5 F#5:2 | A5:1.5 G5:.5 E5:1 C5:1 | G5:1.5 E5:.5 B4:2 | F5:1 E5:1 C5:1 A4:1 | E5:2 D#5:2`,
          { force: 0.62 },
        ),
      },
    },
    {
      name: "home in line",
      harmony: flight,
      desk: { pad: { tone: [1900, 2900], level: 0 }, guitar: { level: -4 }, strings: { level: 5 } },
      parts: {
        pad: hold({ from: "B3", voices: 3 }),
        guitar: line(keepOn, { force: 0.54 }),
        horns: line(theme, { force: 0.74 }),
        strings: line(follow, { force: 0.68 }),
        bass: bass(low, { force: 0.68 }),
        drums: drums(
          { ...marchB, crash: "x..............." },
          march,
          marchB,
          march,
          marchB,
          march,
          marchB,
          fill,
        ),
        piano: chords("-:2 3?:.5 4?:.5 5?:1 | -:2.5 5?:.5 4?:1", { from: "E4", to: "C6", force: 0.42 }),
      },
    },
    {
      name: "break",
      harmony: "Cmaj9 | D69 | Em9 | Gadd9/D | Cmaj9 | D69 | Eadd9 | Eadd9",
      desk: {
        pad: { tone: [2200, 350], level: [0, -8] },
        drums: { level: [-1, -9] },
        strings: { level: [0, -8] },
      },
      parts: {
        pad: hold({ from: "B3", voices: 3 }),
        strings: hold({ from: "E4", to: "B5", voices: 3, force: 0.5 }),
        bass: bass("1:3 >:1 | 1:3 >:1 | 1:4 | 1:4 | 1:4 | 1:4 | 1:4 | 1:4", { force: 0.54 }),
        drums: drums(march, marchB, stepsKick, stepsKick, steps, steps, none, none),
        horns: line("-:4 | -:4 | E3:.75 B3:.75 F#4:2.5 | ~:1 E4:.5 D4:.5 B3:2 | -:4 | -:4 | -:4 | -:4", {
          force: 0.56,
        }),
        guitar: line(
          "E4:.5 G4:.5 A4:.5 B4:2.5 | D4:.5 E4:.5 F#4:.5 A4:2.5 | -:4 | -:4 | E4:.5 G4:.5 A4:.5 B4:2.5 | D4:.5 E4:.5 F#4:.5 A4:2.5 | -:1 E4:.5 G#4:.5 B4:2 | ~:4",
          { force: 0.5 },
        ),
      },
    },
  ],
};

export default track;
