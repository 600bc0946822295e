// What somebody creates with a form exists once, also when the app ends before the answer: what looked like it before is kept with
// the form until then.

import { isAbort } from '@ruvo/client/calls/abort-error';
import { readRows, rowReader } from '@ruvo/client/calls/read-rows';
import { useEffect, useEffectEvent } from 'react';
import { accountSignal } from '#/state/account/account-signal';
import { onceAnswered, type SureOptions } from '#/state/connection/sure';
import { isSame } from '#/state/records/same';
import { noteSaved } from '#/state/records/useWritten';
import { keptByKey } from '#/state/storage/kept-by-key';
import { makeSure } from './make-sure';

interface Sent {
  value: unknown;
  /** The ids of those that looked like it before. */
  alike: readonly string[];
}

/** By the form's key. Its name is that of drafts: like them, it waits for its writer when their sign-in is lost. */
const sent = keptByKey<Sent>('ostrel.drafts.sent.v1');
const forget = (key: string) => sent.change(key, () => undefined);

export interface NewForm<Value, Row> {
  /** Under which it is written. */
  key: string;
  /** Those among which the new one would be. */
  near: () => Promise<readonly Row[]>;
  isTwin: (row: Row, value: Value) => boolean;
}

const loadNear = async <Row>({ near }: NewForm<never, Row>): Promise<Row[]> =>
  readRows(await near(), rowReader<Row>({}));

const findIn = <Value, Row extends { id: string }>(
  { isTwin }: NewForm<Value, Row>,
  rows: readonly Row[],
  { value, alike }: Sent,
) => rows.find((row) => isTwin(row, value as Value) && !alike.includes(row.id));

/** It exists: what was typed since stays. */
function settle(key: string, value: unknown) {
  noteSaved(key, value);
  void forget(key);
}

/** Settles once it is known whether it exists, and fails when it doesn't. */
export async function createOnce<Value, Row extends { id: string }>(
  form: NewForm<Value, Row>,
  value: Value,
  send: () => Promise<Row>,
  options?: SureOptions,
): Promise<Row> {
  const { key, isTwin } = form;
  const account = accountSignal();
  await sent.ready();
  const [before, rows] = [sent.at(key), await loadNear(form)];
  let made = before && isSame(before.value, value) ? findIn(form, rows, before) : undefined;
  if (!made) {
    const own: Sent = { value, alike: rows.filter((row) => isTwin(row, value)).map(({ id }) => id) };
    await sent.change(key, () => own);
    const look = async () => findIn(form, await loadNear(form), own);
    made = await makeSure(send, look, { account, ...options }).catch((error) => {
      // When the account has ended, nobody knows.
      if (!isAbort(error)) void forget(key);
      throw error;
    });
  }
  settle(key, value);
  return made;
}

/** When the form opens again: what was sent from it before the app ended isn't written there any more once it exists. */
export function useCreated<Value, Row extends { id: string }>(form: NewForm<Value, Row> | null) {
  const look = useEffectEvent(async () => {
    const account = accountSignal();
    await sent.ready();
    const own = form && sent.at(form.key);
    if (!own) return;
    const made = await onceAnswered(async () => findIn(form, await loadNear(form), own), account);
    if (made) settle(form.key, own.value);
  });
  const key = form?.key;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another form is looked for anew
  useEffect(() => void look().catch(() => {}), [key]);
}
