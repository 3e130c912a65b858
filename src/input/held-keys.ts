/** The keys held now, by normalised name: true while held, false once released. */
export const keys: Record<string, boolean | undefined> = {};
