import { useRef } from 'react';
import { draftText, writeDraft } from '#/state/outbox/drafts';
import { type Proposal, propose, withdraw } from './proposal';

/** Puts texts into a draft that nobody has written. */
export function useProposals(draftKey: string) {
  const last = useRef<Proposal>(undefined);
  return {
    propose(text: string) {
      last.current = propose(draftText(draftKey), text, last.current);
      writeDraft(draftKey, last.current.after);
    },
    /** Takes the last one away, unless somebody has touched it. */
    withdraw() {
      writeDraft(draftKey, withdraw(draftText(draftKey), last.current));
      last.current = undefined;
    },
  };
}
