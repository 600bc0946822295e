import { clipText } from '@ruvo/protocol/values/clip-text';
import { oneLine } from '@ruvo/protocol/values/one-line';

const LONGEST = 120;

/** What the phone shows when it asks for its owner: it has room for a line or two, and says where there is more. */
export const promptText = (text: string) => clipText(oneLine(text), LONGEST);
