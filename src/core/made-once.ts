/** Words for a display that shows the same few values again and again: each is put into words only once. */
export function madeOnce<Value>(make: (value: Value) => string): (value: Value) => string {
  const made = new Map<Value, string>();
  return (value) => {
    let words = made.get(value);
    if (words === undefined) {
      words = make(value);
      made.set(value, words);
    }
    return words;
  };
}
