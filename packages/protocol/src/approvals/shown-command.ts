/** They show a text in another order than it runs in: what follows "#" in sight may stand before it. */
const DIRECTION_CONTROLS = /[\u202A-\u202E\u2066-\u2069]/g;

/** A command as somebody who is asked to allow it must see it, with such characters spelled out. */
export const shownCommand = (command: string) =>
  command.replace(DIRECTION_CONTROLS, (control) => `[U+${control.charCodeAt(0).toString(16).toUpperCase()}]`);
