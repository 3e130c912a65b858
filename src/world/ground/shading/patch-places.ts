/**
 * Where a patch's own textures lie on the ground. Each is worked out from the one before: the large forms, the rock on
 * them, and the light that falls on both.
 */

/** Cells of the large forms to a patch's side, and past its border: shadows are long, and a spline reads on. */
const FORM_CELLS = 8;
const FORM_MARGIN = 3;
export const FORMS_SIZE = FORM_CELLS + 1 + 2 * FORM_MARGIN;

/** The same of the shade that falls on its rock. */
const SHADE_CELLS = 64;
const SHADE_MARGIN = 2;
export const SHADE_SIZE = SHADE_CELLS + 1 + 2 * SHADE_MARGIN;

/** The same of its rock, whose slopes are read one further. */
const ROCK_CELLS = 256;
const SHEET_MARGIN = 2;
export const SHEET_SIZE = ROCK_CELLS + 1 + 2 * SHEET_MARGIN;
export const ROCK_SIZE = SHEET_SIZE + 2;

export const patchPlaces = /* glsl */ `
#define FORM_CELLS ${FORM_CELLS.toFixed(1)}
#define FORM_MARGIN ${FORM_MARGIN.toFixed(1)}
#define SHADE_CELLS ${SHADE_CELLS.toFixed(1)}
#define SHADE_MARGIN ${SHADE_MARGIN.toFixed(1)}
#define ROCK_CELLS ${ROCK_CELLS.toFixed(1)}
#define SHEET_MARGIN ${SHEET_MARGIN.toFixed(1)}

/** A place as a share of the patch's side, and the other way round. */
vec2 inPatch(vec2 p) { return ((p - uOrigin) / uTexel - uPatch.xy) / uPatch.z; }
vec2 fromPatch(vec2 share) { return uOrigin + (uPatch.xy + share * uPatch.z) * uTexel; }
/** How softly the shade of something so far off ends, height units. */
float softness(float far) { return 0.12 * far + 12.0; }
/** Where the patch's finished sheet is read for a place. */
vec2 inSheet(vec2 p) { return (inPatch(p) * ROCK_CELLS + SHEET_MARGIN + 0.5) / ${SHEET_SIZE.toFixed(1)}; }
`;
