/*
 * Recasts a checklist node as a multiple choice, with its items as the options and no action.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { Choice } from './Choice';

export const Checklist = ({ n: { id, label, items } }: { n: NodeOf<'checklist'> }) => (
  <Choice n={{ type: 'choice', id, label, multi: true, options: items }} />
);
