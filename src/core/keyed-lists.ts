/** Maps that hold a list under each key: of all units of a kind, say, or of all that lies in one square of the map. */

/** Adds to a key's list, and begins it where there is none. */
export function addToList<K, T>(lists: Map<K, T[]>, key: K, thing: T): void {
  const list = lists.get(key);
  if (list) list.push(thing);
  else lists.set(key, [thing]);
}

/** Columns of squares are this far apart in their keys: no map has as many rows. */
const KEY_STRIDE = 100_003;

/** The key of the square in a column and a row. */
export function squareKey(column: number, row: number): number {
  return column * KEY_STRIDE + row;
}
