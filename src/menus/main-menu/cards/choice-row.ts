/** A row of difficulties, of which one is chosen. */

import { DIFFICULTY, type DifficultyName } from "../../../core/campaign/difficulty.js";
import { makeElement } from "../../../core/screen/page.js";

/**
 * The Record type makes the compiler demand a name for every difficulty, so a new one can't be
 * forgotten here.
 */
export const DIFF: Readonly<Record<DifficultyName, string>> = {
  ensign: "Ensign",
  lieutenant: "Lieutenant",
  ace: "Ace",
};

const WHO_YOU_ARE: Readonly<Record<DifficultyName, string>> = {
  ensign:
    "Fresh out of the training command on your first fleet tour. You have the wings and the jet; now the squadron finds out what you can do with them.",
  lieutenant:
    "A seasoned flight lead with a combat tour behind you. Corrak flight is yours, and the air wing sends you where the defences are thickest.",
  ace: "The squadron's best, with kills on the canopy rail. The hardest tasking in the theatre comes to you, and no one is coming to bail you out.",
};

/** The difficulty that the row has chosen; Ensign when none is. */
export function chosenDifficulty(row: HTMLElement): DifficultyName {
  // The selected class on the buttons is the only record of the choice; no variable holds it.
  const choice = row.querySelector<HTMLElement>(".choice.selected");
  return (choice?.dataset.difficulty as DifficultyName | undefined) ?? "ensign";
}

/**
 * Goes through all the buttons, so choosing one also clears the one before. A difficulty that has
 * no button leaves none selected, and the row then reads as Ensign.
 */
export function chooseDifficulty(row: HTMLElement, difficulty: DifficultyName): void {
  for (const choice of row.querySelectorAll<HTMLElement>(".choice")) {
    const isChosen = choice.dataset.difficulty === difficulty;
    choice.classList.toggle("selected", isChosen);
    choice.setAttribute("aria-pressed", String(isChosen));
  }
}

/** Leaves only some difficulties to choose from; the others hide. */
export function offerDifficulties(row: HTMLElement, offered: readonly DifficultyName[]): void {
  for (const choice of row.querySelectorAll<HTMLButtonElement>(".choice")) {
    // Only the buttons' availability changes here, not which is selected; a caller that hides the
    // chosen one has to choose another itself.
    choice.disabled = !offered.includes(choice.dataset.difficulty as DifficultyName);
    choice.hidden = choice.disabled;
  }
}

export function fillChoiceRow(row: HTMLElement): void {
  for (const difficulty of Object.keys(DIFFICULTY) as DifficultyName[]) {
    const choice = makeElement("button", "choice") as HTMLButtonElement;
    // A button's default type is submit, which would send a surrounding form.
    choice.type = "button";
    choice.dataset.difficulty = difficulty;
    choice.append(makeElement("b", "", DIFF[difficulty]), makeElement("span", "", WHO_YOU_ARE[difficulty]));
    choice.addEventListener("click", () => chooseDifficulty(row, difficulty));
    // Adds to what the row already holds, so a row is to be filled once.
    row.append(choice);
  }
  // Comes after the loop because it can only mark buttons that are already in the row.
  chooseDifficulty(row, "ensign");
}
