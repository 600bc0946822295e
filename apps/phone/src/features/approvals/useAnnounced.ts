import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { useEffect, useState } from 'react';
import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { commandOf, descriptionOf, titleOf } from './approval-words';

/** Of a command. */
const SPOKEN_MAX = 300;

/** The questions that were spoken. A list may take a card away and bring it back. */
const spoken = new WeakSet<TurnApproval>();

/** Tells a screen reader once that there is a question, and what it is about. */
export function useAnnounced(approval: TurnApproval) {
  const [asked] = useState(approval);
  useEffect(() => {
    if (spoken.has(asked)) return;
    spoken.add(asked);
    const titles = new Set(['Ruvo needs your OK', titleOf(asked)]);
    const command = clipText(commandOf(asked), SPOKEN_MAX);
    announce(speak(...titles, verbatim(descriptionOf(asked)), verbatim(command)));
  }, [asked]);
}
