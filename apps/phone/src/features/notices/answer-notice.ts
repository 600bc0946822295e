import { answerKey } from '@ruvo/client/helper-teams/answer-key';
import { isText, listOf, recordOf, textOf } from '@ruvo/protocol/values/json-record';
import { notice as tell } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import type { NoticeAnswer } from '#/platform/notice';
import { accountSignal } from '#/state/account/account-signal';
import { draftKey, draftText, writeDraft } from '#/state/outbox/drafts';
import { setPrefill, withdrawPrefill } from '#/state/outbox/prefill';
import { ANSWERED_NOTICES_KEY } from '#/state/storage/device-keys';
import { devicePref } from '#/state/storage/device-pref';
import { categoryForPush, isPushAction, questionNumber } from './notice-buttons';
import { routeForPush } from './notice-data';
import { isNeedsYouKind } from './notice-kinds';
import { noticeOwners } from './notice-owners';
import { handlePushAction } from './push-action';
import { pushOps } from './push-ops';
import { dismiss, lowerBadge } from './shown-notices';

/** Notifications that were answered, or are being answered. */
const taken = new Set<string>();
/** Android may hand over old presses when the app begins anew, as it does when the phone's language changes. */
const answeredBefore = devicePref(ANSWERED_NOTICES_KEY, (stored) => listOf(stored).filter(isText));
const MOST_KEPT = 50;

/** Does what somebody asked for on a notification, once. Gives the route that it leads to. */
export async function answerNotice(answer: NoticeAnswer): Promise<string | null> {
  const { key } = answer;
  const account = accountSignal();
  await answeredBefore.ready;
  if (account.aborted || taken.has(key) || answeredBefore.get().includes(key)) return null;
  taken.add(key);
  const route = await handle(answer, account);
  if (taken.has(key)) answeredBefore.set([...answeredBefore.get(), key].slice(-MOST_KEPT));
  return route;
}

async function handle(answer: NoticeAnswer, account: AbortSignal): Promise<string | null> {
  const { key, notice, button, text } = answer;
  for (const owner of noticeOwners) {
    const done = await owner.answer(answer);
    if (!done) continue;
    if (!done.answered) taken.delete(key);
    return done.open;
  }
  if (button === null) return routeForPush(notice.data);
  if (!isPushAction(button)) return null;

  const { answered, open, unsent } = await handlePushAction(
    button,
    notice.data,
    text,
    pushOps(answer, account),
  );
  if (account.aborted) return null;
  if (answered) {
    if (text) withdrawReply(notice.data, text);
    await dismiss(notice.id);
    if (isNeedsYouKind(recordOf(notice.data).kind)) await lowerBadge();
  } else {
    // It still stands there, and may be tried again.
    taken.delete(key);
    if (text?.trim()) keepReply(notice.data, text);
    else if (unsent) void tell(verbatim(notice.title), "Couldn't send your answer. Try again.");
  }
  return open;
}

/** Where the answer to a helper's question is written. */
function helperKey(data: unknown): string | null {
  const { swarmRunId, requestId } = recordOf(data);
  const question = categoryForPush(data) === 'question' ? questionNumber(requestId) : null;
  return question === null ? null : answerKey(textOf(swarmRunId), question);
}

const chatOf = (data: unknown) => textOf(recordOf(data).sessionId);

/** What was written waits where it can be sent. */
function keepReply(data: unknown, text: string) {
  const key = helperKey(data);
  if (key === null) return setPrefill(chatOf(data), { text, files: [] });
  writeDraft(key, [draftText(key), text].filter(Boolean).join('\n'));
}

/** It may wait there since an attempt that failed, and would be sent twice. */
function withdrawReply(data: unknown, text: string) {
  const chat = chatOf(data);
  const key = helperKey(data) ?? draftKey(chat);
  if (draftText(key) === text) writeDraft(key, '');
  withdrawPrefill(chat, text);
}
