/** Pages that came over plain http have no clipboard: there it fails. */
export const copyText = async (text: string): Promise<void> => navigator.clipboard.writeText(text);

export const copiedText = async (): Promise<string> => navigator.clipboard.readText();
