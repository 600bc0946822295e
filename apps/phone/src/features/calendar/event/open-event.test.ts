import '#/state/testing/mock-phone';
import { OstrelApiError } from '@ruvo/client/calls/errors';
import { settle } from '@ruvo/client/testing/manual-clock';
import { UnluckyNetwork } from '@ruvo/client/testing/unlucky-network';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { beforeEach, expect, test, vi } from 'vitest';
import { moveEvent } from '#/features/calendar/move-event';
import { draftEvent } from '#/features/time/drafts';
import { EMPTY_TIME } from '#/features/time/time-state';
import { dispatch, resetTime } from '#/features/time/time-store';
import { forgetEdit, keepEdit, refusedEdits, refuseEdit } from '#/features/time/unsaved-edits';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { liveOn } from '#/state/testing/phone';
import { saveForm } from './event-actions';
import { changeForm, editEvent, getOpenEvent, openEvent, reopen, resetOpenEvent } from './open-event';

vi.mock('#/design/overlays/toast', () => ({ toast: vi.fn() }));
vi.mock('#/design/overlays/dialog', () => ({ confirm: vi.fn() }));

const { time } = ostrel;
const refusal = (status: number) => new OstrelApiError(status, 'refused', 'The server says no.');
const ask = async () => 'this' as const;
let choir: CalendarEvent;

beforeEach(() => {
  vi.restoreAllMocks();
  liveOn(new UnluckyNetwork(1, false, () => new Response()));
  endAccount();
  resetTime();
  resetOpenEvent();
  refusedEdits().forEach(forgetEdit);
  beginAccount();
  const times = { start: '2030-01-01T19:00:00.000Z', end: '2030-01-01T20:30:00.000Z' };
  choir = { ...draftEvent(EMPTY_TIME, { title: 'Choir', ...times }), id: 'choir', syncState: 'synced' };
  dispatch({ t: 'event.upsert', row: choir });
});

async function reopenRefused() {
  const [refused] = refusedEdits();
  if (refused) await reopen(refused);
  return getOpenEvent();
}

test('what was written about an event that is gone makes a new one like it', async () => {
  vi.spyOn(time, 'updateEvent').mockRejectedValue(refusal(404));
  vi.spyOn(time, 'event').mockRejectedValue(refusal(404));
  openEvent({ kind: 'event', event: choir });
  editEvent();
  changeForm({ notes: 'Bring the scores' });
  await saveForm(ask);
  await settle();
  expect(await reopenRefused()).toMatchObject({
    target: { kind: 'new' },
    form: {
      draft: { title: 'Choir', start: Date.parse(choir.start), durMin: 90, notes: 'Bring the scores' },
    },
  });
});

test('a change that had arrived when the app ended is not called unsaved', async () => {
  vi.spyOn(time, 'event').mockResolvedValue({ ...choir, notes: 'Bring the scores' });
  refuseEdit(keepEdit({ kind: 'event', id: 'choir', isNew: false, typed: { notes: 'Bring the scores' } }));
  expect(await reopenRefused()).toMatchObject({ target: null });
  expect(refusedEdits()).toEqual([]);
});

test('no form opens for a move that was refused, also after one that was not', async () => {
  vi.spyOn(time, 'updateEvent').mockResolvedValueOnce(choir).mockRejectedValue(refusal(409));
  const moves = [1, 2].map((hours) => {
    const [start, end] = [choir.start, choir.end].map((at) => Date.parse(at) + hours * 3_600_000);
    return moveEvent(choir, { start: start ?? 0, end: end ?? 0 }, ask);
  });
  await Promise.all(moves);
  expect(refusedEdits()).toEqual([]);
});
