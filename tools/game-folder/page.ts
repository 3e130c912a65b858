/**
 * Joins the page. `src/core/screen/page.html` is its frame and states which screens there are, the lowest first, in
 * lines of the form
 *
 *     <!-- screen: menus/main-menu/main-menu -->
 *
 * Each stands for `src/menus/main-menu/main-menu.html`, which may name further screens in turn. Every style sheet in
 * `src` joins in too: those of the screens in the same order, then the others.
 */

import { readdir, readFile } from "node:fs/promises";
import { join } from "node:path";

const SCREEN = /^([ \t]*)<!-- screen: (\S+) -->$/gm;
/** The frame of the page, and what every screen shares. */
const FRAME = "core/screen/page";

export async function joinPage(
  source: string,
  scripts: readonly string[],
): Promise<{ markup: string; style: string }> {
  const files = await readdir(source, { recursive: true });
  const named = (extension: string): string[] =>
    files
      .map((file) => file.replaceAll("\\", "/"))
      .filter((file) => file.endsWith(extension))
      .map((file) => file.slice(0, -extension.length))
      .sort();
  const markups = new Map(
    await Promise.all(
      named(".html").map(
        async (name) => [name, await readFile(join(source, `${name}.html`), "utf8")] as const,
      ),
    ),
  );
  const used: string[] = [];

  const expand = (name: string): string => {
    const markup = markups.get(name);
    if (markup === undefined) throw new Error(`The page names a screen that does not exist: ${name}.html`);
    if (used.includes(name)) throw new Error(`The page names a screen twice: ${name}.html`);
    used.push(name);
    return markup.trimEnd().replace(SCREEN, (_line, indent: string, inner: string) =>
      expand(inner)
        .split("\n")
        .map((line) => (line ? indent + line : line))
        .join("\n"),
    );
  };

  const markup = expand(FRAME).replace('["modules"]', () => JSON.stringify(scripts));
  for (const name of markups.keys())
    if (!used.includes(name)) console.warn(`No screen of the page shows ${name}.html`);

  const sheets = named(".css");
  const ordered = [
    ...used.filter((name) => sheets.includes(name)),
    ...sheets.filter((name) => !used.includes(name)),
  ];
  const styles = await Promise.all(
    ordered.map(async (name) => `/* ${name}.css */\n${await readFile(join(source, `${name}.css`), "utf8")}`),
  );
  return { markup: `${markup}\n`, style: styles.join("\n") };
}
