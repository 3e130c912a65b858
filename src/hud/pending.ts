/** The pause's cockpit, which nobody has built yet: the pause shows its own box with its four buttons. */

export function showCockpit(): void {}
export function hideCockpit(): void {}
