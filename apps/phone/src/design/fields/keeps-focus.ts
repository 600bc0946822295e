/** In a browser, a press there would take the focus from the field beside it, and the keyboard with it. */
export const KEEPS_FOCUS: object = { onMouseDown: (event: Event) => event.preventDefault() };
