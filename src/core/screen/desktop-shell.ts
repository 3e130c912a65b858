/** Whether the game runs in its own window, whose shell takes performance captures and ends with it. */

/** The shell signs the browser's name for itself with this. */
const SHELL_NAME = "Vornhawk/";

export const inDesktopShell: boolean = navigator.userAgent.includes(SHELL_NAME);
