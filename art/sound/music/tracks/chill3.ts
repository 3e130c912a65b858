/**
 * Letters Unsent. B flat major, 68. A tune that speaks: one note said twice, then thought better of. The felt piano
 * is alone with it for a long while; strings and a slow heartbeat come later. The cello brings the theme in G minor, every note on its beat.
 */
import { bass, chords, drums, hold, line, type Track } from "../score/notation.js";

/**
 * The eighth bar holds two chords, F9sus and then F9, two beats each. Both tunes are written
 * around that change, so do not merge the pair.
 */
const letter = "Bbadd9 | F/A | Gm7 | Ebmaj9 | Bb/D | Cm9 | Ebmaj9 | F9sus F9";
/**
 * Bars 2, 5, 7 and 8 are the same as in letter. The others move the ground under tuneAnswered,
 * which is played over both progressions: its opening F5 is the fifth of Bb there and the seventh
 * of Gm here.
 */
const letterTurned = "Gm9 | F/A | Ebmaj7#11 | Cm9 | Bb/D | Abmaj7#11 | Ebmaj9 | F9sus F9";
/**
 * Each phrase waits half a beat, then says a note twice, as F5:.5 F5?:.5 in the first bar. In the
 * last bar Eb5:1.5 and C5:.5 use two beats, so A4, the third of F, arrives just as F9sus gives way
 * to F9. The lowest note is F4, above the D4 that limits the left hand.
 */
const tune = `-:.5 F5:.5 F5?:.5 D5:.5 C5:1 D5:1 | C5:1.5 A4:.5 F4:2 | -:.5 D5:.5 D5?:.5 Bb4:.5 A4:1 Bb4:1 | G4:3 -:1 |
  -:.5 F5:.5 F5?:.5 G5:.5 F5:1 D5:1 | Eb5:1.5 D5:.5 Bb4:2 | -:.5 G4:.5 Bb4:.5 D5:.5 G5:1.5 F5:.5 | Eb5:1.5 C5:.5 A4:2`;
/**
 * Fills the places where tune stops: bar 4 had G4:3 and a rest, and now runs G4:1.5 Bb4:.5 D5:2.
 * The last bar keeps the same cadence an octave up, with Bb5 over F9sus settling to A5 on beat
 * three with F9.
 */
const tuneAnswered = `-:.5 F5:.5 F5?:.5 D5:.5 C5:1 D5:.5 F5:.5 | C5:1.5 A4:.5 C5:1 F5:1 | -:.5 D5:.5 D5?:.5 Bb4:.5 A4:1 Bb4:1 | G4:1.5 Bb4:.5 D5:2 |
  -:.5 F5:.5 G5?:.5 A5:.5 Bb5:1 F5:1 | Eb5:1.5 D5:.5 G5:2 | -:.5 G5:.5 A5:.5 Bb5:.5 D6:1.5 C6:.5 | Bb5:1 G5:1 A5:2`;
/**
 * Numbers choose notes of the chord within the range given at the call, Bb2 to D4, which keeps
 * this hand under the tune. The second bar comes to rest on 2 for two beats.
 */
const left = "0:1 2:.5 3:1 2?:.5 1?:1 | 0:1 1:.5 3:.5 2:2";
/**
 * Half-beat movement in place of the long notes of left, with the same range and the same length
 * of two bars, so either can go under either tune.
 */
const leftMoving = "0:.5 1:.5 2:.5 3:.5 4:.5 3:.5 2:.5 1:.5 | 0:.5 2:.5 3:.5 4:.5 3:1 2:1";
/**
 * The kick comes in pairs, index 0 and 3, three quarter-beat steps apart. One light rim stroke on
 * beat three is the only answer, so the bar feels half as fast as its tempo.
 */
const heart = { kick: "x..o............", rim: "........,......." };
/**
 * Same paired kick, with the snare taking over beat three from the rim. The touch at index 10
 * leads out of it.
 */
const heartB = { kick: "x..o......,.....", snare: "........o.......", hat: "..,...,...,...,." };
/**
 * The fullest of the three, with a second snare touch at index 14 and more hat strokes. The kick
 * positions match heartB, so the two can alternate without the pulse moving.
 */
const heartC = { kick: "x..o......o.....", snare: "........o.....,.", hat: "..o.,.o...o.,.o." };
/**
 * A single stroke on beat one, for the bars where the heartbeat gives out in "not sent".
 */
const last = { kick: "o..............." };

/**
 * The 41 bars make 164 beats, and the tempi follow that count: 62 at the start reaches 68 at beat
 * 8, where "letter" begins; 64 at beat 68 is the last bar of "letter, again", and 68 is back at 72
 * for the cello; 160 is the final bar. In "letter, again" the bass option start: 2 matches the two
 * empty drum bars, so both enter in bar three. In the cello's last bar F#4 comes on beat two,
 * because D7sus lasts one beat and the third belongs to D7b9.
 */
const track: Track = {
  title: "Letters Unsent",
  tempo: 68,
  scale: "Bb C D Eb F G A",
  seed: 401,
  echo: 0.5,
  tempi: [
    [0, 62],
    [8, 68],
    [60, 68],
    [68, 64],
    [72, 68],
    [142, 68],
    [160, 50],
  ],
  sections: [
    {
      name: "paper",
      harmony: "Ebmaj9 | F9sus",
      parts: {
        piano: [
          chords("0:1 2:.5 3:.5 4:2 | 0:1 1:.5 2:.5 3:2", { from: "D3", to: "A4", pedal: true, force: 0.4 }),
        ],
      },
    },
    {
      name: "letter",
      harmony: letter,
      desk: { pad: { tone: [200, 500], level: [-14, -6] } },
      parts: {
        piano: [
          line(tune, { force: 0.58 }),
          chords(left, { from: "Bb2", to: "D4", pedal: true, force: 0.36 }),
        ],
        pad: hold({ from: "Bb3", voices: 3 }),
      },
    },
    {
      name: "letter, again",
      harmony: letter,
      desk: {
        pad: { tone: [500, 900], level: -4 },
        strings: { level: [-8, -1] },
        drums: { level: [-8, -2] },
      },
      parts: {
        piano: [
          line(tuneAnswered, { force: 0.62 }),
          chords(leftMoving, { from: "Bb2", to: "D4", pedal: true, force: 0.36 }),
        ],
        pad: hold({ from: "Bb3", voices: 3 }),
        strings: hold({ from: "D4", to: "Bb5", voices: 3, force: 0.44 }),
        bass: bass("1:4 | 1:3 >:1", { force: 0.5, start: 2 }),
        drums: drums(
          { kick: "................" },
          { kick: "................" },
          heart,
          heart,
          heart,
          heart,
          heart,
          heart,
        ),
      },
    },
    {
      name: "the one who reads",
      harmony: "Gm9 | Dm7/F | Ebmaj9 | Bb/D | Cm9 | Gm7/Bb | Am7b5 | D7sus:1 D7b9:3",
      desk: { pad: { tone: [900, 2000], level: -1 }, strings: { level: -1 }, piano: { level: -3 } },
      parts: {
        cello: line(
          `G3:1 D4:1 A4:2 | G4:1.5 F4:.5 D4:2 | G3:1 D4:1 Bb4:2 | A4:1.5 G4:.5 F4:2 |
          Eb4:1 G4:1 D5:2 | C5:1.5 Bb4:.5 G4:2 | C4:1 Eb4:1 G4:2 | ~:1 F#4:1 A4:2`,
          { force: 0.68 },
        ),
        keys: chords("*:2 -:.5 *?:1.5 | -:.5 *:1.5 -:1 *?:1", { force: 0.42, to: "A4" }),
        piano: chords("-:2 3?:.5 4?:.5 5?:1 | -:3 5?:.5 4?:.5", { from: "E4", to: "C6", force: 0.4 }),
        pad: hold({ from: "Bb3", voices: 3 }),
        strings: hold({ from: "D4", to: "Bb5", voices: 3, force: 0.48 }),
        bass: bass("1:2.5 5:.5 >:1 | 1:3 >:1", { force: 0.58 }),
        drums: drums(heartB, heartB, heartB, heartC),
      },
    },
    {
      name: "letter, in full",
      harmony: letterTurned,
      desk: { pad: { tone: [1500, 2400], level: 0 }, strings: { level: [2, 5] } },
      parts: {
        piano: [
          line(tuneAnswered, { force: 0.7 }),
          chords(leftMoving, { from: "Bb2", to: "D4", pedal: true, force: 0.42 }),
        ],
        pad: hold({ from: "Bb3", voices: 3 }),
        strings: line("D5:4 | C5:2 F5:2 | D5:3 F5:1 | G5:4 | F5:2 Bb5:2 | G5:4 | Bb5:3 D6:1 | C6:4", {
          force: 0.56,
        }),
        cello: line("-:4 | F3:2 A3:2 | Bb3:4 | G3:2 D4:2 | F4:4 | Eb4:2 G4:2 | G4:3 F4:1 | Eb4:2 C4:2", {
          force: 0.48,
        }),
        keys: chords("*?:4 | *?:2.5 *?:1.5", { force: 0.4, to: "A4" }),
        bass: bass("1:2.5 5:.5 >:1 | 1:2 5:1 >:1", { force: 0.62 }),
        drums: drums({ ...heartC, crash: ",..............." }, heartB, heartC, heartC),
      },
    },
    {
      name: "not sent",
      harmony: "Gm9 | Ebmaj9 | Cm9 | F9sus | Bbadd9 | Ebmaj9 | Bbadd9",
      desk: {
        pad: { tone: [1600, 260], level: [-1, -9] },
        strings: { level: [-1, -12] },
        drums: { level: [-3, -10] },
      },
      parts: {
        piano: [
          line(
            "-:.5 D5:.5 D5?:.5 Bb4:.5 A4:1 Bb4:1 | G4:3 -:1 | -:.5 Eb5:.5 Eb5?:.5 D5:.5 Bb4:1 G4:1 | C5:3 -:1 | -:.5 F5:.5 F5?:.5 D5:.5 C5:2 | ~:4 | -:1 Bb4:.75 F5:.75 C6:1.5",
            { force: 0.52 },
          ),
          chords("0:1 2:.5 3:1 2?:1.5 | 0:1 1:.5 3:2.5", { from: "Bb2", to: "D4", pedal: true, force: 0.35 }),
        ],
        pad: hold({ from: "Bb3", voices: 3 }),
        strings: hold({ from: "D4", to: "Bb5", voices: 3, force: 0.42 }),
        bass: bass("1:4", { force: 0.5 }),
        drums: drums(
          heart,
          heart,
          heart,
          last,
          last,
          { kick: "................" },
          { kick: "................" },
        ),
      },
    },
  ],
};

export default track;
