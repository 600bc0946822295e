// Tasks that somebody is writing for a computer, by its id. They outlive the screen.

export const taskTexts = new Map<string, string>();
