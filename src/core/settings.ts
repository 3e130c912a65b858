/** The player's settings, kept between runs. One that the storage does not take holds until the window closes. */

/** Null when it was never set, or when the storage is closed to the game. */
export function readSetting(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Null forgets it. */
export function storeSetting(key: string, value: string | null): void {
  try {
    if (value === null) localStorage.removeItem(key);
    else localStorage.setItem(key, value);
  } catch {
    // Blocked or full.
  }
}

/** A setting of several fields, stored as JSON; without any when it cannot be read. */
export function readSettingFields(key: string): Readonly<Partial<Record<string, unknown>>> {
  try {
    const fields: unknown = JSON.parse(readSetting(key) ?? "{}");
    return typeof fields === "object" && fields !== null ? { ...fields } : {};
  } catch {
    return {};
  }
}
