/** Typed arrays that grow like lists. */

type Numbers = Float64Array | Float32Array | Int32Array | Uint32Array | Uint16Array | Uint8Array;

/** The same numbers in an array with room for more: twice as many, unless told otherwise. */
export function longer<T extends Numbers>(numbers: T, length = 2 * numbers.length): T {
  const Kind = numbers.constructor as new (length: number) => T;
  const copy = new Kind(length);
  copy.set(numbers);
  return copy;
}
