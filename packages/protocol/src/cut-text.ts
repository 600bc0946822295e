/** At most so many characters of the text, never half of one: servers refuse half an emoji. */
export const cutText = (text: string, max: number) => text.slice(0, max).replace(/[\uD800-\uDBFF]$/, '');
