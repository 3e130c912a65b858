/**
 * Ninety Miles Out. A minor, 92, the one that moves: a glassy running figure, a pulse below, and a guitar whose tune
 * is the theme's rhythm turned over: two steps down, and the long note hangs below. The theme itself comes in the
 * middle at half its speed, sung from far away.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * Eight bars under three sections: "open sea", "guitar" and "guitar, higher". The guitar tunes and
 * the drum lists there are written out to the same eight.
 */
const out = "Am9 | % | Fmaj9 | % | Dm9 | Em7 | Fmaj9 | G69";
/**
 * Stands in for out in "all of it" while the guitar repeats tuneHigher, so these chords have to
 * carry the same melody. The last three bars, Em7, Fmaj9 and G69, are the same as in out; the bass
 * notes before them step down F, E, D, C, Bb.
 */
const outTurned = "Fmaj7#11 | Cmaj9/E | Dm9 | Am7/C | Bbmaj7#11 | Em7 | Fmaj9 | G69";
/**
 * Sixteen steps of a quarter beat fill one bar. The 0 comes back on beats one and three, which
 * anchors the figure. As it is exactly one bar, it can be joined to the other two figures with a |
 * in any order.
 */
const run = "0:.25 2:.25 3:.25 4:.25 2:.25 3:.25 5:.25 3:.25 0:.25 2:.25 4:.25 3:.25 2:.25 5:.25 4:.25 3:.25";
/**
 * Ten notes in place of sixteen, with two rests, still adding up to 4 beats and still with 0 on
 * beats one and three, so it can replace run without shifting the accent.
 */
const runThin = "0:.5 3:.25 4:.25 -:.25 3:.25 5:.5 0:.5 4:.25 3:.25 -:.5 5?:.25 4?:.25";
/**
 * Opens both halves of the bar on 5 and works downward, where run starts from 0. It is the third
 * bar of a four-bar figure in the two fullest guitar sections, so the turn comes in bars 3 and 7
 * of eight.
 */
const runTurned =
  "5:.25 4:.25 3:.25 2:.25 4:.25 3:.25 2:.25 0:.25 5:.25 3:.25 4:.25 2:.25 3:.25 0:.25 2:.25 3:.25";

/**
 * Sixteen characters make a bar of four, four to the beat. The kick is at index 0 and 8, beats one
 * and three, and the hat at 2, 6, 10 and 14, halfway between the beats.
 */
const pulse = { kick: "X.......X.......", hat: "..o...o...o...o." };
/**
 * Snare on index 4 and 12, beats two and four. The extra kick at index 6 comes half a beat before
 * beat three and pushes into it.
 */
const drive = { kick: "X.....o.X.......", snare: "....o.......x...", hat: "..x,..x,..x,..x." };
/**
 * The hat leaves the last beat empty because the open hat takes index 14, where drive has a closed
 * one. Fill both and the two would strike together.
 */
const driveB = {
  kick: "X.....o.X..o....",
  snare: "....o.......x...",
  ghost: ".........,.....,",
  hat: "..x,..x,..x,....",
  open: "..............o.",
};
/**
 * The rim takes the place of the snare on beats two and four, which holds back the full backbeat
 * for the first half of "guitar". Spreading this object and adding a snare gives the pickup in the
 * fourth bar there.
 */
const light = { kick: "X.......X..o....", rim: "....o.......o...", hat: "..x,..x,..x,..x." };
/**
 * The ride replaces the hat as timekeeper, and the pedal keeps the offbeats at index 2, 6, 10 and
 * 14. Kick and ghost notes stay close to drive and driveB, so bars of these can alternate.
 */
const wide = {
  kick: "X.....o.X.......",
  snare: "....o.......x...",
  ghost: ".........,.....,",
  ride: "x...o.,.x...o.,.",
  pedal: "..,...,...,...,.",
};
/**
 * The same groove as drive up to beat four, then a run over the last four steps: snare at 12, tom
 * at 13, snare at 14, snare and low together at 15. It closes four- or eight-bar groups.
 */
const fill = {
  kick: "X.....o.X.......",
  snare: "....o.......x.oo",
  hat: "..x,..x,..x,....",
  tom: ".............o..",
  low: "...............o",
};
/**
 * Used once, as the eighth bar of "theme, far away" after seven bars of calm. The snare starts on
 * beat three and thickens toward index 15, which leads into "all of it".
 */
const gather = {
  kick: "x...............",
  snare: "........,.,.o.oo",
  hat: "..,...,...,...,.",
  tom: "...........,.o..",
};
/**
 * One kick and one rim stroke, on beats one and four, so the half-speed theme has space around it.
 */
const calm = { kick: "x...............", rim: "............o...", hat: "..,...,...,...,." };

/**
 * Eight bars of 4 beats. The half-beat rest at the front counts: .5, .75 and .75 add up to 2, so
 * the long B4 lands on beat three. A ~ opens a bar without a new note name and still uses up its
 * beats.
 */
const tune = `-:.5 E5:.75 C5:.75 B4:2 | ~:1 A4:.5 B4:.5 E4:2 | -:.5 E5:.75 C5:.75 G4:2 | ~:1 A4:.5 G4:.5 E4:2 |
  -:.5 F5:.75 E5:.75 C5:2 | ~:1 D5:.5 E5:.5 B4:2 | A4:1 C5:1 G5:2 | ~:.5 E5:.5 D5:.5 B4:2.5`;
/**
 * The short notes marked .125 take their time from the note after them: D5?:.125 and E5:.625
 * together fill the .75 that E5 has in tune, so C5 still starts at 1.25. Keep that sum when
 * changing an ornament. The line has to fit both out and outTurned.
 */
const tuneHigher = `-:.5 D5?:.125 E5:.625 C5:.75 B4:2 | ~:1 A4:.5 C5:.5 E5:2 | -:.5 F5?:.125 G5:.625 E5:.75 C5:2 | ~:1 D5:.5 C5:.5 G4:1 A4:1 |
  -:.5 G5?:.125 A5:.625 F5:.75 E5:2 | ~:.5 D5:.5 E5:.5 G5:.5 B4:2 | C5:1 E5:1 A5:2 | ~:.5 G5:.5 E5:.5 D5:2.5`;
/**
 * Eight half-beat slots to a bar, written as chord degrees, so the same two bars follow whatever
 * harmony the section has. The ? and ?? marks take no time and do not enter the sum.
 */
const pulsing =
  "1:.5 1??:.5 1?:.5 1??:.5 1:.5 1??:.5 5?:.5 >?:.5 | 1:.5 1??:.5 1?:.5 8??:.5 1:.5 1??:.5 1?:.5 >?:.5";
/**
 * Spreads the same kind of half-beat pulse over an octave, 1 to 8, and holds the first root for 1
 * beat, then 1.5, so the downbeat stays firm in the loudest section.
 */
const leaping = "1:1 8?:.5 1?:.5 1:.5 5?:.5 8?:.5 >?:.5 | 1:1.5 1??:.5 8?:.5 5?:.5 1?:.5 >?:.5";

/**
 * Eight sections of 4, 8, 8, 8, 8, 8, 4 and 7 bars. Text given to line is written out for the full
 * section, while most chords and bass patterns are one to four bars long, so changing a section's
 * length means editing its lines and long drum lists first. In "theme, far away" the voice opens
 * with C4 for 1.5 beats, twice the guitar's .75. The dotted-out hat bars at the end keep the last
 * drum list at seven entries, one per bar.
 */
const track: Track = {
  title: "Ninety Miles Out",
  tempo: 92,
  scale: "A B C D E F G",
  seed: 307,
  echo: 0.75,
  tempi: [
    [212, 92],
    [222, 76],
  ],
  sections: [
    {
      name: "coast behind",
      harmony: "Am9 | % | Fmaj9 | %",
      desk: { figure: { tone: [350, 1500], level: [-6, 0] }, pad: { tone: [250, 700], level: [-8, -3] } },
      parts: { figure: chords(runThin, { from: "A3", to: "C5", force: 0.5 }), pad: hold({ from: "A3" }) },
    },
    {
      name: "open sea",
      harmony: out,
      desk: {
        figure: { tone: [1400, 2200] },
        pad: { tone: [700, 1100], level: -3 },
        drums: { level: [-3, -1], tone: [350, 3500] },
      },
      parts: {
        figure: chords(`${run} | ${runThin}`, { from: "A3", to: "C5", force: 0.48 }),
        pad: hold({ from: "A3" }),
        bass: bass("1:3.5 >?:.5 | 1:2.5 5?:1 >?:.5", { force: 0.56 }),
        drums: drums(pulse),
        keys: chords("*?:4 | -:2.5 *?:1.5", { force: 0.4, to: "A4" }),
      },
    },
    {
      name: "guitar",
      harmony: out,
      desk: {
        figure: { tone: 1900, level: -2 },
        pad: { tone: [1000, 1500], level: -3 },
        keys: { level: -4 },
      },
      parts: {
        figure: chords(`${runThin} | ${run}`, { from: "A3", to: "C5", force: 0.44 }),
        pad: hold({ from: "A3" }),
        guitar: line(tune, { force: 0.64 }),
        bass: bass(pulsing, { force: 0.6 }),
        keys: chords("*:1.5 -:1 *?:1.5 | -:.5 *?:3.5", { force: 0.42, to: "A4" }),
        drums: drums(
          light,
          light,
          light,
          { ...light, snare: "............o.oo" },
          drive,
          drive,
          driveB,
          fill,
        ),
      },
    },
    {
      name: "guitar, higher",
      harmony: out,
      desk: {
        figure: { tone: [1900, 3000], level: -2 },
        pad: { tone: [1500, 2200], level: -1 },
        strings: { level: [-2, 3] },
      },
      parts: {
        figure: chords(`${run} | ${run} | ${runTurned} | ${run}`, { from: "A3", to: "C5", force: 0.46 }),
        pad: hold({ from: "A3" }),
        guitar: line(tuneHigher, { force: 0.7 }),
        bass: bass(pulsing, { force: 0.62 }),
        strings: line("-:4 | -:4 | C6:4 | A5:3 G5:1 | A5:4 | G5:4 | A5:3 B5:1 | B5:4", { force: 0.5 }),
        drums: drums(wide, wide, wide, driveB, wide, wide, wide, fill),
      },
    },
    {
      name: "theme, far away",
      harmony: "Cmaj9 | G69/B | Bbmaj9 | Fmaj9/A | Dm9 | Am7/C | Bm7b5 | E7b9",
      desk: {
        figure: { tone: [900, 1800], level: -5 },
        pad: { tone: [1200, 2600], level: 1 },
        drums: { level: -3, tone: [1500, 5000] },
        strings: { level: -2 },
      },
      parts: {
        figure: chords(runThin, { from: "A3", to: "C5", force: 0.42 }),
        pad: hold({ from: "G3" }),
        strings: hold({ from: "G4", to: "D6", voices: 3, force: 0.44 }),
        voice: line(
          `C4:1.5 G4:2.5 | D5:4 | ~:2 C5:1 A4:1 | G4:4 | F4:1.5 C5:2.5 | G5:3 E5:1 | D5:2 F5:2 | E5:2 B4:2`,
          {
            force: 0.64,
          },
        ),
        piano: line(
          "-:4 | -:2 D5?:.5 E5?:.5 G5?:1 | -:4 | -:2 C5?:.5 E5?:.5 A5?:1 | -:4 | -:2 E5?:.5 G5?:.5 C6?:1 | -:4 | -:2 G#5?:1 F5?:1",
          { force: 0.5 },
        ),
        bass: bass("1:2.5 5:1 >:.5 | 1:4", { force: 0.56 }),
        drums: drums(calm, calm, calm, calm, calm, calm, calm, gather),
      },
    },
    {
      name: "all of it",
      harmony: outTurned,
      desk: {
        figure: { tone: [2200, 3400], level: -1 },
        pad: { tone: [2000, 2800], level: 0 },
        strings: { level: 0 },
      },
      parts: {
        figure: chords(`${run} | ${run} | ${runTurned} | ${run}`, { from: "A3", to: "C5", force: 0.48 }),
        pad: hold({ from: "A3" }),
        guitar: line(tuneHigher, { force: 0.72 }),
        voice: line(
          "-:4 | -:4 | -:2 C5?:2 | ~:3 -:1 | A4:.75 C5:.75 G5:2.5 | ~:1 E5:.5 D5:.5 B4:2 | C5:2 E5:2 | D5:4",
          {
            force: 0.5,
          },
        ),
        strings: hold({ from: "E4", to: "C6", voices: 3, force: 0.52 }),
        bass: bass(leaping, { force: 0.66 }),
        drums: drums(
          { ...driveB, crash: "o..............." },
          drive,
          driveB,
          fill,
          driveB,
          drive,
          driveB,
          fill,
        ),
      },
    },
    {
      name: "guitar, once more",
      harmony: "Am9 | % | Fmaj9 | %",
      desk: { figure: { tone: [2400, 1200], level: -3 }, pad: { tone: [1800, 1000], level: -2 } },
      parts: {
        figure: chords(`${run} | ${runThin}`, { from: "A3", to: "C5", force: 0.42 }),
        pad: hold({ from: "A3" }),
        bass: bass("1:2.5 5:1 >:.5 | 1:4", { force: 0.56 }),
        guitar: line("-:.5 E5:.75 C5:.75 B4:2 | ~:4 | -:.5 E5:.75 C5:.75 G4:2 | ~:4", { force: 0.56 }),
        drums: drums(drive, drive, pulse, pulse),
      },
    },
    {
      name: "coast gone",
      harmony: "Dm9 | Em7 | Fmaj9 | Am9 | Fmaj9 | Am9 | Am9",
      desk: { figure: { tone: [1300, 280], level: [-2, -8] }, pad: { tone: [1200, 240], level: [-1, -7] } },
      parts: {
        figure: chords(runThin, { from: "A3", to: "C5", force: 0.42 }),
        pad: hold({ from: "A3" }),
        bass: bass("1:4", { force: 0.5 }),
        drums: drums(
          pulse,
          pulse,
          calm,
          calm,
          { kick: "o..............." },
          { hat: "................" },
          { hat: "................" },
        ),
        piano: line(
          "-:4 | -:4 | -:4 | -:1 E5:.75 C5:.75 B4:1.5 | ~:2 G4:2 | -:1 A4:.75 E5:.75 B5:1.5 | ~:4",
          { force: 0.46 },
        ),
      },
    },
  ],
};

export default track;
