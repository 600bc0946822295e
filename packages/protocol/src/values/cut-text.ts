/** The first `max` characters of the text, without half an emoji at the end: servers refuse such text. */
export const cutText = (text: string, max: number) => text.slice(0, max).replace(/[\uD800-\uDBFF]$/, '');
