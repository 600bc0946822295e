/*
 * Draws a buttons node as an action bar, and nothing at all once the card's spec is done.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { ActionBar } from '#/features/live-cards/card/ActionBar';
import { useCard } from '#/features/live-cards/card/card-scope';

export const Buttons = ({ n: { actions } }: { n: NodeOf<'buttons'> }) =>
  useCard().spec.done ? null : <ActionBar actions={actions} />;
