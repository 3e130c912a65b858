/** The life of short-lived things that stand in a list, oldest first. */

/** Moves every record on by one tick and drops those whose `step` says that they have ended, in place. */
export function advanceAll<T>(list: T[], step: (record: T) => boolean): void {
  let kept = 0;
  for (let i = 0; i < list.length; i++) {
    const record = list[i];
    if (step(record)) list[kept++] = record;
  }
  list.length = kept;
}

/** Appends a record; when the list is full its oldest goes. */
export function addCapped<T>(list: T[], record: T, limit: number): void {
  if (list.length >= limit) list.shift();
  list.push(record);
}
