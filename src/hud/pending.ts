/** HUD services that others already call and nobody has built yet: the pause shows its own box with its four buttons. */

export function showCockpit(): void {}
export function hideCockpit(): void {}
