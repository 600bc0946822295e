import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { useEffect, useState } from 'react';
import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { commandOf, descriptionOf, titleOf } from './approval-words';

/** Of a command. */
const SPOKEN_MAX = 300;

/** Speaks once about each subject. A list may take a card away and bring it back. */
function speaker() {
  const told = new WeakSet<object>();
  return (about: object, words: Verbatim) => {
    if (told.has(about)) return;
    told.add(about);
    announce(words);
  };
}

const sayQuestion = speaker();
const sayCountdown = speaker();

/** Tells a screen reader that there is a question, and what it is about. */
export function useAnnounced(approval: TurnApproval) {
  const [asked] = useState(approval);
  useEffect(() => {
    const titles = new Set(['Ruvo needs your OK', titleOf(asked)]);
    const command = clipText(commandOf(asked), SPOKEN_MAX);
    sayQuestion(asked, speak(...titles, verbatim(descriptionOf(asked)), verbatim(command)));
  }, [asked]);
}

/** Tells it that the question will be answered without its reader, and doesn't count along. */
export function useCountdownAnnounced(approval: TurnApproval, label: string | null) {
  const [asked] = useState(approval);
  useEffect(() => {
    if (label) sayCountdown(asked, verbatim(label));
  }, [asked, label]);
}
