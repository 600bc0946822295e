import { randomUUID } from 'node:crypto';
import { applyPatch } from '@ruvo/protocol/live-cards/apply-patch';
import type { FoldedCard } from '@ruvo/protocol/live-cards/folded-card';
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import type { Reply } from '../reply';

export const showCard = (ruvo: Reply, spec: object) =>
  ruvo.use('ui_show', { spec }, { card_id: `card_${randomUUID()}`, version: 1, spec });

export type Change = { id: string; set: JsonRecord };

export const changeCard = (ruvo: Reply, { cardId: card_id, version, spec }: FoldedCard, patch: Change[]) =>
  ruvo.use(
    'ui_update',
    { card_id, patch },
    { card_id, version: version + 1, spec: applyPatch(spec, patch).spec },
  );
