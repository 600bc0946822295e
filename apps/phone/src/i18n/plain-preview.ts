import { continuedFrom, isInternalPrompt, stripRecoveryNote } from '@ruvo/client/transcript/markers';
import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import { parseConnectLine } from '@ruvo/protocol/connections/connect-line';
import { mediaToLinks } from '@ruvo/protocol/files/media-links';
import { parseUiAction } from '@ruvo/protocol/live-cards/ui-action';
import { lt } from './live-texts';
import { tr } from './lookup';

/** A chat message as one plain line. Callers cut it to their length. */
export function plainPreview(text: string): string {
  const continued = continuedFrom(text);
  if (!continued && text.trimStart().startsWith('[RUVO CONTINUE]'))
    return tr('Continued from an earlier chat');
  const body = spokenWords(continued ? continued.text : stripRecoveryNote(text)).words;
  if (isInternalPrompt(body)) return tr('Scheduled reminder');
  const action = parseUiAction(body);
  if (action) return action.label;
  const connected = parseConnectLine(body);
  if (connected) return lt('connChip', { name: connected.name });
  return withoutMarkdown(body);
}

/** Lists get a message on one line, and cut: each file begins a line again, and one without its name is left out. */
const withFileLines = (text: string) =>
  text.replace(/\s(?=MEDIA:\s?\/)/g, '\n').replace(/(?:^|\n)MEDIA:[^\n.]*$/, '');

const withoutMarkdown = (text: string) =>
  mediaToLinks(withFileLines(text))
    .replace(/```.*?(?:```|$)/gs, ' ')
    .replace(/!?\[([^[\]]*)\]\([^)]*\)?/g, '$1')
    // Not the signs within "5*3" and "plan_b", nor that of "~20 min".
    .replace(/\$\$|~~|[#>`|]|(?<!\d)\*|\*(?!\d)|(?<!\w)_|_(?!\w)/g, '')
    .replace(/\s+/g, ' ')
    .trim();
