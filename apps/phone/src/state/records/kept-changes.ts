// What people have changed and the server hasn't taken yet. It outlives the app. What somebody wrote and couldn't be saved
// waits here until a screen gives it back to them.

import { b64url } from '@ruvo/client/sign-in/base64url';
import { isPlainRecord, isText, listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { heldMarks, hold } from '#/platform/marks';
import { randomBytes } from '#/platform/random';
import { trustDocuments } from '#/state/storage/trust-stores';
import { useSelected } from '#/state/useSelected';

/** A change as it can be made again after the app has ended. All of it is JSON. */
export interface Note {
  key: string;
  /** The records, and the name of the change. */
  of: string;
  name: string;
  /** Of a new row, the one that it had here. */
  id: string;
  /** What was asked for, as the change takes it. */
  wish: object;
  /** The row that it was made from, as the server had it; the draft of a new one. */
  from: object | null;
  /** Other rows that could be taken for it, by their ids or the names of their kin; null when nobody knew them all. */
  alike?: readonly string[] | null;
  /** It may have reached the server. */
  wasTried: boolean;
}

export interface KeptChange extends Note {
  /** Why it came back to its writer, in a sentence for people; null while it is on its way. */
  why: string | null;
  /** Names the instance of the app that sends it, and the account for which it does. */
  sender: string;
}

type Changes = readonly KeptChange[];

const isChange = (value: unknown): value is KeptChange => {
  const { key, of, name, id, wish, sender } = recordOf(value);
  return [key, of, name, id, sender].every(isText) && isPlainRecord(wish);
};

/** Its name is that of drafts: like them, it waits for its writer when their sign-in is lost. */
const kept = trustDocuments.document<Changes>('ostrel.drafts.changes.v1', {
  parse: (stored) => listOf(stored).filter(isChange),
});

const markOf = (sender: string) => `changes.${sender}`;

function beginSending() {
  const sender = b64url(randomBytes(9));
  return { sender, end: hold(markOf(sender)) };
}
let sending = beginSending();

/** The account has ended. If its user didn't want that, what was on its way goes on once they are back. */
export function endSending() {
  sending.end();
  sending = beginSending();
}

export const newKey = () => b64url(randomBytes(9));

/** Keeps a change, or what is known of it now. */
export function keep(note: Note) {
  // Storage may take until the account has ended, and the next one begun.
  const change = { ...note, why: null, sender: sending.sender };
  return kept.change((all) => {
    const isKept = all.some(({ key }) => key === note.key);
    return isKept ? all.map((one) => (one.key === note.key ? change : one)) : [...all, change];
  });
}

export const forget = (key: string) =>
  kept.change((all) => (all.some((one) => one.key === key) ? all.filter((one) => one.key !== key) : all));

/** It couldn't be saved. What comes back of one row becomes one change, in which what was written later counts. */
export const giveBack = (key: string, why: string) =>
  kept.change((all) => {
    const change = all.find((one) => one.key === key);
    // It went with its account.
    if (!change) return all;
    const isSame = ({ of, id }: KeptChange) => of === change.of && id === change.id;
    const earlier = all.find((one) => one.why !== null && isSame(one));
    const whole = { ...change, ...(earlier && { name: earlier.name, from: earlier.from }) };
    const others = all.filter((one) => one !== change && one !== earlier);
    return [...others, { ...whole, wish: { ...earlier?.wish, ...change.wish }, why }];
  });

/** Takes over what an earlier version of the app has kept in its own way. */
export const adopt = (changes: Changes) =>
  kept.change((all) => [...all, ...changes.filter(({ key }) => !all.some((one) => one.key === key))]);

/** Settles once they have been read. */
export const changesReady = () => kept.ready();

const onTheirWay = (all: Changes) => all.filter(({ why }) => why === null);

/** What the server hasn't taken yet, whoever sends it. */
export const unsentChanges = (): Changes => onTheirWay(kept.view.getState());
export const useUnsent = (): Changes => useSelected(kept.view, onTheirWay);

const givenBack = (all: Changes) => all.filter(({ why }) => why !== null);

/** What came back to its writer, for the screens on which it was written. */
export const givenBackChanges = (): Changes => givenBack(kept.view.getState());
export const useGivenBack = (): Changes => useSelected(kept.view, givenBack);

/** What was on its way when its instance of the app, or its account, ended. From now on this one sends it. */
export async function takeOverCutOff(of: string): Promise<Changes> {
  await kept.ready();
  const held = await heldMarks();
  const isCutOff = (one: KeptChange) => one.of === of && one.why === null && !held.has(markOf(one.sender));
  if (!kept.view.getState().some(isCutOff)) return [];
  const { sender } = sending;
  const { before } = await kept.change((all) => all.map((one) => (isCutOff(one) ? { ...one, sender } : one)));
  return before.filter(isCutOff);
}
