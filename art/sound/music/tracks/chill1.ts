/**
 * Long Swell. F major, a slow three. The felt piano's tune rises over two bars and runs out over two, like the sea
 * under a ship. In the middle the cello takes the set's theme into B flat minor, its leaps now one to a beat.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * Sixteen bars, with each % counting as one, shared by "swell" and "swell, with all". Both piano
 * tunes below and the cello line of the later section are cut to the same sixteen, so a bar added
 * or dropped here has to be added or dropped in all three.
 */
const swell =
  "Fmaj9 | % | Dm9 | % | Bbmaj9 | % | C9sus | C9 | Am7 | Dm9 | Gm9 | C9sus | Fmaj9/A | Bbmaj7#11 | C9sus | Fadd9";
/**
 * Each bar adds up to the meter of 3, as in D5:1.5 C5:.5 A4:1. The lowest note is G4, which leaves
 * room for the accompaniment on the same piano, since its chords are given F4 as their upper end.
 */
const tune = `A4:2 C5:1 | G5:2 E5:1 | F5:2 E5:1 | D5:1.5 C5:.5 A4:1 | D5:2 F5:1 | A5:2 G5:1 | G5:1.5 F5:.5 D5:1 | E5:3 |
  E5:2 G5:1 | C6:2 A5:1 | Bb5:1.5 A5:.5 F5:1 | D5:1 F5:1 G5:1 | A5:2 G5:1 | E5:2 D5:1 | F5:1.5 D5:.5 G4:1 | A4:3`;
/**
 * Keeps bars 1, 5 and 7 of tune and fills or turns the rest: bar 9 swaps E5:2 G5:1 for G5:2 E5:1,
 * bar 11 climbs to D6, and the close is C5 where tune ends on A4. The floor is still G4, so the
 * accompaniment below needs no other range.
 */
const tuneOpened = `A4:2 C5:1 | G5:2 E5:.5 G5:.5 | F5:1.5 E5:.5 C5:1 | D5:1 E5:.5 D5:.5 A4:1 | D5:2 F5:1 | A5:1.5 C6:.5 G5:1 | G5:1.5 F5:.5 D5:1 | E5:2 D5:.5 E5:.5 |
  G5:2 E5:1 | C6:2 A5:.5 C6:.5 | D6:1.5 Bb5:.5 A5:1 | G5:1 F5:1 D5:1 | C6:2 A5:1 | E5:1.5 F5:.5 D5:1 | G4:1 C5:1 D5:1 | C5:3`;

/**
 * The numbers pick notes of the current chord, not fixed pitches, so one text serves two ranges:
 * C3 to A4 in the first section, F3 to C5 in "the deep". Six steps of half a beat fill the bar,
 * and the second bar crests at 4 where the first stops at 3.
 */
const waves = "0:.5 1:.5 2:.5 3:.5 2:.5 1:.5 | 0:.5 2:.5 3:.5 4:.5 3:.5 2:.5";
/**
 * Twelve characters make a bar of three, four to the beat, so index 4 is beat two and index 8 is
 * beat three. Keep new strings at twelve or they no longer line up with the bar.
 */
const one = { swirl: "x...........", snare: "........,...", pedal: "....o...o..." };
/**
 * The second swirl falls at index 6, the exact middle of the bar, so two even strokes run against
 * the three beats.
 */
const two = { swirl: "x.....o.....", snare: "....,...o...", pedal: "....o......." };
/**
 * Adds the ride on all three beats, and the snare touches at index 10 and 11 lead into the next
 * bar.
 */
const lift = { swirl: "x...........", snare: "....o...o.,,", pedal: "....o...o...", ride: "o...,...,..." };
/**
 * The kick goes into a drums part of its own, apart from the brushes, which lets band set its gain
 * separately. All three strike beat one; kickB adds beat three, kickC the middle of the bar.
 */
const kickA = { kick: "x..........." },
  kickB = { kick: "x.......,..." },
  kickC = { kick: "x.....o....." };

/**
 * The sections hold 8, 16, 16, 16 and 11 bars, 67 in all or 201 beats, and the tempi positions fit
 * a count in beats: 18 opens bar 7, 183 opens bar 62 and 198 opens the last bar. 84 stands at both
 * 18 and 183, so the slowing belongs to the final bars only. When a section changes length, move
 * these numbers with it.
 */
const track: Track = {
  title: "Long Swell",
  tempo: 84,
  meter: 3,
  scale: "F G A Bb C D E",
  seed: 211,
  echo: 1,
  tempi: [
    [0, 80],
    [18, 84],
    [183, 84],
    [198, 62],
  ],
  band: { drums: { gain: -9 }, brushes: { gain: 12 } },
  sections: [
    {
      name: "out of the harbour",
      harmony: "Fadd9 | % | Dm9 | % | Bbmaj9 | % | C9sus | %",
      desk: { pad: { tone: [250, 900], level: [-10, -3] } },
      parts: {
        piano: chords(waves, { from: "C3", to: "A4", pedal: true, force: 0.36 }),
        pad: hold({ from: "C4", voices: 3 }),
        celesta: line("-:3 | -:3 | -:3 | -:3 | -:3 | -:1 A5:1 C6:1 | G6:3 | -:3", { force: 0.36 }),
      },
    },
    {
      name: "swell",
      harmony: swell,
      desk: { pad: { tone: [800, 1100], level: -4 }, brushes: { level: [-8, -1] } },
      parts: {
        piano: [
          line(tune, { force: 0.6 }),
          chords("0:1 2?:1 3?:1 | 0:1 1?:.5 2?:.5 3?:1", { from: "C3", to: "F4", pedal: true, force: 0.36 }),
        ],
        pad: hold({ from: "C4", voices: 3 }),
        upright: bass("1:3 | 1:2 >:1 | 1:3 | 1:2 5:1", { force: 0.46, start: 4 }),
        brushes: drums(one, one, one, two),
        drums: drums(kickA),
      },
    },
    {
      name: "the deep",
      harmony:
        "Bbm9 | % | Eb9sus | Eb9 | Abmaj9 | % | Dbmaj9 | % | Gm7b5 | C7b9 | Fm9 | Dbmaj9 | Gm9 | % | C9sus | C9",
      desk: { pad: { tone: [900, 2200], level: [-3, 0] }, strings: { level: [-5, 1] }, piano: { level: -3 } },
      parts: {
        cello: line(
          `Bb3:1 F4:1 C5:1 | ~:2 Bb4:.5 Ab4:.5 | F4:3 | ~:1 G4:1 Bb4:1 | Ab3:1 Eb4:1 Bb4:1 | ~:2 Ab4:.5 G4:.5 | F4:3 | ~:1 Ab4:1 C5:1 |
          Bb4:2 Db5:1 | C5:1.5 Bb4:.5 G4:1 | Ab4:2 G4:1 | F4:1.5 Eb4:.5 C4:1 | Bb3:1 D4:1 F4:1 | A4:2 G4:1 | F4:1 G4:2 | ~:2 -:1`,
          { force: 0.66 },
        ),
        piano: chords(waves, { from: "F3", to: "C5", pedal: true, force: 0.36 }),
        pad: hold({ from: "C4", voices: 3 }),
        strings: hold({ from: "F4", to: "D6", voices: 3, force: 0.46 }),
        upright: bass("1:2 5:1 | 1:2 >:1", { force: 0.54 }),
        brushes: drums(two, lift, two, one),
        drums: drums(kickB, kickA, kickC, kickA),
      },
    },
    {
      name: "swell, with all",
      harmony: swell,
      desk: { pad: { tone: [1500, 2400], level: -1 }, strings: { level: [-1, 2] } },
      parts: {
        piano: [
          line(tuneOpened, { force: 0.68 }),
          chords("0:.5 1:.5 2:.5 3:.5 2:.5 1:.5 | 0:1 2:.5 3:.5 2:1", {
            from: "C3",
            to: "F4",
            pedal: true,
            force: 0.4,
          }),
        ],
        pad: hold({ from: "C4", voices: 3 }),
        cello: line(
          `-:3 | -:3 | F3:1 C4:1 G4:1 | ~:2 F4:.5 E4:.5 | D4:3 | ~:1 F4:1 D4:1 | C4:3 | Bb3:1.5 C4:.5 G3:1 | C4:3 | F4:2 E4:1 | D4:3 | Bb3:2 C4:1 | E4:3 | D4:1 F4:1 A4:1 | G4:2 Bb4:1 | A4:3`,
          { force: 0.52 },
        ),
        strings: hold({ from: "E4", to: "C6", voices: 3, force: 0.5 }),
        upright: bass("1:2 5:1 | 1:1 3:1 >:1 | 1:2 8:1 | 1:1.5 5:.5 >:1", { force: 0.58 }),
        brushes: drums(lift, two, lift, lift),
        drums: drums(kickB, kickA, kickC, kickB),
      },
    },
    {
      name: "run out",
      harmony: "Bbmaj9 | C69 | Am7 | Dm9 | Gm9 | Gm9 | C9sus | % | Fadd9 | % | Fadd9",
      desk: {
        pad: { tone: [1800, 300], level: [-1, -8] },
        strings: { level: [0, -9] },
        brushes: { level: [-2, -14] },
      },
      parts: {
        piano: [
          line(
            "D5:2 F5:1 | E5:1.5 D5:.5 G4:1 | C5:2 E5:1 | A4:3 | Bb4:1 D5:1 A5:1 | ~:2 G5:.5 F5:.5 | D5:3 | -:3 | F4:1 C5:1 G5:1 | ~:3 | A5:3",
            { force: 0.5 },
          ),
          chords("0:.5 1:.5 2:.5 3:.5 2:1 | 0:1 2:1 3:1 | 0:1 2:1 3:1 | 0:1 2:2", {
            from: "C3",
            to: "F4",
            pedal: true,
            force: 0.34,
          }),
        ],
        pad: hold({ from: "C4", voices: 3 }),
        strings: hold({ from: "E4", to: "C6", voices: 3, force: 0.42 }),
        upright: bass("1:3", { force: 0.46 }),
        brushes: drums(one, two, one, one, { swirl: "o..........." }),
        drums: drums(kickA),
      },
    },
  ],
};

/**
 * The notation calls above run while the module loads, so an error thrown by one of them would
 * fail the import and not wait until the track is played.
 */
export default track;
