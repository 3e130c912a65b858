/** Waits for screens and scenes, by the window's own time. What a sortie waits for counts in ticks: `sortie-waits.ts`. */

export function wait(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}

/** Resolves as the next frame begins. */
export function nextFrame(): Promise<void> {
  return new Promise((resolve) => requestAnimationFrame(() => resolve()));
}
