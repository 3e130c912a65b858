/** Which build of the game this is, for the menu's corner and the pause cockpit. */

import { pageElement } from "../../core/screen/page.js";

/** The label once the build's file has been read; empty before. */
let buildLabel = "";

export async function loadBuildLabel(): Promise<void> {
  buildLabel = "DEV";
  try {
    const response = await fetch(`build.json?v=${Date.now()}`);
    const { build, commit } = (await response.json()) as { build?: unknown; commit?: unknown };
    const hasChanges = typeof commit === "string" && commit.endsWith("+");
    if (typeof build === "number") buildLabel = `BUILD ${build}${hasChanges ? "+" : ""}`;
  } catch {
    // A build without its file is a developer's own.
  }
  for (const id of ["buildTag", "ckBuild"]) pageElement(id).textContent = buildLabel;
}
