/** Whether the tool drives the assistant's remote browser, whatever server its name is qualified with. */
export const isBrowserTool = (name: string) => /^(?:user_)?browser_/i.test(name.split('__').at(-1) ?? '');
