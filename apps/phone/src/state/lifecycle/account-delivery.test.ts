/*
 * Checks where the text of a refused edit goes: back into the edit of the old message, or into the
 * chat's input as a new one.
 */
import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { expect, test } from 'vitest';
import { draftText, editKey } from '#/state/outbox/drafts';
import { newEntry } from '#/state/outbox/outbox-rules';
import { hasPrefill } from '#/state/outbox/prefill';
import { deliveryFor } from './account-delivery';

test.each([
  ['run_active', 'Better', false],
  ['not_rewindable', '', true],
])(
  'a new text that is refused with "%s" comes back as an edit only if it can be one',
  (code, edit, isNew) => {
    // The code also serves as the chat's id, so the two cases don't share drafts or prefills.
    const { giveBack } = deliveryFor(new AbortController().signal);
    const message = newEntry({ id: 'm', sessionId: code, text: 'Better', replaces: { id: '1', behind: 0 } });
    giveBack(message, new OstrelApiError(409, code, ''));
    expect([draftText(editKey(code, '1')), hasPrefill(code)]).toEqual([edit, isNew]);
  },
);
