/** Reads the game's tables: the weapons, the units' health, the radio's lines and the story's scenes. */

/** Splits a text into rows of fields; quoted stretches may hold commas, line ends and doubled quotes. */
function csvRows(text: string): string[][] {
  const rows: string[][] = [];
  let row: string[] = [];
  let field = "";
  let quoted = false;
  for (let i = 0; i < text.length; i++) {
    const letter = text[i];
    if (quoted) {
      if (letter !== '"') field += letter;
      else if (text[i + 1] === '"') field += text[++i];
      else quoted = false;
    } else if (letter === '"') {
      quoted = true;
    } else if (letter === ",") {
      row.push(field);
      field = "";
    } else if (letter === "\n" || letter === "\r") {
      if (letter === "\r" && text[i + 1] === "\n") i++;
      rows.push([...row, field]);
      row = [];
      field = "";
    } else {
      field += letter;
    }
  }
  if (field !== "" || row.length > 0) rows.push([...row, field]);
  return rows;
}

/** One record a row, keyed by the header's names; missing fields are empty, blank lines are left out. */
export function parseCSV(text: string): Record<string, string>[] {
  const [header = [], ...rows] = csvRows(text);
  const names = header.map((name) => name.replace("\uFEFF", ""));
  return rows
    .filter((row) => row.length > 1)
    .map((row) => Object.fromEntries(names.map((name, column) => [name, row[column] ?? ""])));
}
