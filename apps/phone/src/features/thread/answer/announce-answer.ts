import type { Turn } from '@ruvo/client/transcript/turns';
import { mediaToLinks } from '@ruvo/protocol/files/media-links';
import { cutText } from '@ruvo/protocol/values/cut-text';
import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { stoppedWords } from '#/features/thread/status/stopped-words';

/** Whoever wants more of a long answer reads on in its place. */
const ANNOUNCED = 500;

/** Has a finished answer spoken, or that it was stopped, for people who can't see it. */
export async function announceAnswer(turn: Turn) {
  const { status, text } = turn;
  if (status === 'stopped') return tell(stoppedWords(turn));
  if (status !== 'done') return;
  const { spokenText } = await import('@ruvo/visuals/markdown/spoken-text');
  const said = spokenText(mediaToLinks(text));
  if (said) tell(speak('Ruvo', verbatim(cutText(said, ANNOUNCED))));
}

interface TalkingPage {
  ariaNotify?: (text: string) => void;
}

function tell(words: Verbatim) {
  const page = globalThis.document as TalkingPage | undefined;
  // Older browsers only speak what stands in the page, where a search would then find the answer twice.
  if (page?.ariaNotify) page.ariaNotify(words.verbatim);
  else announce(words);
}
