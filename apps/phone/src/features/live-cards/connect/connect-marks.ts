import { connectContinuedKey, connectSawOffKey } from '@ruvo/protocol/connections/continue-after-connect';
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { keyValueStore } from '#/platform/key-value-store';

/** What the phone remembers of a service that a chat asked for. */
interface Marks {
  /** It was seen in another state than connected since. */
  sawOff: boolean;
  /** The chat was told that it is connected. */
  continued: boolean;
}

const KEYS = { sawOff: connectSawOffKey, continued: connectContinuedKey };

/** A chat may be open on two screens, and lists draw their cards anew: all of them look here. */
const marks = createStore<ReadonlyMap<string, Marks>>(() => new Map());

const put = (card: string, next: Marks) => marks.setState(new Map(marks.getState()).set(card, next), true);

/** Undefined until they have been read. */
export function useConnectMarks(card: string): Marks | undefined {
  useEffect(() => void read(card), [card]);
  return useStore(marks, (all) => all.get(card));
}

async function read(card: string) {
  if (marks.getState().has(card)) return;
  const isSet = (key: string) =>
    keyValueStore.get(key).then(
      (value) => value === '1',
      () => false,
    );
  const [sawOff, continued] = await Promise.all([isSet(KEYS.sawOff(card)), isSet(KEYS.continued(card))]);
  if (!marks.getState().has(card)) put(card, { sawOff, continued });
}

/** Answers whether it is news. */
export function setConnectMark(card: string, mark: keyof Marks): boolean {
  const known = marks.getState().get(card);
  if (!known || known[mark]) return false;
  put(card, { ...known, [mark]: true });
  void keyValueStore.set(KEYS[mark](card), '1').catch(() => {});
  return true;
}

export const forgetConnectMarks = () => marks.setState(new Map(), true);
