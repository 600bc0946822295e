// Photos on their way to a laptop. They go as soon as they are taken, one at a time, and what hasn't arrived stays for as
// long as the laptop's session does, whether or not its screen is open.

import { OstrelApiError } from '@ruvo/client/calls/errors';
import { createTurns } from '@ruvo/client/in-turn';
import type { EduApi } from '@ruvo/client/learning/edu-api';
import type { PublicCapture } from '@ruvo/protocol/learning/study-answers';
import { createStore } from 'zustand/vanilla';
import { makeSure } from '#/features/shared/make-sure';
import { errorText } from '#/state/connection/error-text';
import type { SendPhoto } from './send-photo';
import {
  addShot,
  type CapturePhoto,
  type CaptureShot,
  patchShot,
  pendingShots,
  removeShot,
  retakeShot,
} from './shots';

interface LaptopState {
  /** Null until the server has told. Its count is that of photos which don't stand in the list. */
  capture: PublicCapture | null;
  shots: readonly CaptureShot[];
  finishing: boolean;
  /** Why nothing more can be sent. */
  ended: 'closed' | 'expired' | 'unknown' | null;
  /** The laptop knows that these are all. */
  told: boolean;
  /** Nothing more is to do, and nobody has left the screen since. */
  done: boolean;
}

interface Given {
  account: AbortSignal;
  calls: Pick<EduApi, 'capturePublic' | 'captureDelete' | 'captureDone'>;
  sendPhoto: SendPhoto;
}

/** Only the service knows: the words of a lost connection, or of a broken server, may say "closed", too. */
function endOf(error: unknown): LaptopState['ended'] {
  if (!(error instanceof OstrelApiError) || error.status >= 500) return null;
  if (/expired/i.test(`${error.code} ${error.message}`)) return 'expired';
  if (/closed/i.test(`${error.code} ${error.message}`)) return 'closed';
  return error.status === 404 || error.status === 410 ? 'unknown' : null;
}

export type LaptopCapture = ReturnType<typeof laptopCapture>;

export function laptopCapture(token: string, { account, calls, sendPhoto }: Given) {
  const state = createStore<LaptopState>(() => ({
    capture: null,
    shots: [],
    finishing: false,
    ended: null,
    told: false,
    done: false,
  }));
  const { getState, setState } = state;
  /** Uploads by the keys of their pages, and pages that are still being taken. */
  const running = new Map<unknown, Promise<unknown>>();
  const inTurn = createTurns();

  const change = (shots: readonly CaptureShot[]) => setState({ shots });
  const find = (key: string) => getState().shots.find((shot) => shot.key === key);
  const isWaiting = () => pendingShots(getState().shots).length > 0;
  const end = (why: NonNullable<LaptopState['ended']>) =>
    setState(getState().told && !isWaiting() ? { done: true } : { ended: why });
  /** False for a failure that is none of the session's. */
  const isEnd = (error: unknown) => {
    const why = endOf(error);
    if (why) end(why);
    return why !== null;
  };
  const takeBack = (itemId: string | undefined) => {
    // At worst the laptop has one photo too many.
    if (itemId) void calls.captureDelete(token, itemId).catch(() => {});
  };

  const count = async () => (await calls.capturePublic(token)).count;

  /** The session doesn't name its photos, but counts them. In doubt it gets one too many. */
  async function deliver(shot: CaptureShot): Promise<{ itemId?: string }> {
    const before = await count().catch(() => Number.POSITIVE_INFINITY);
    const post = async () => ({ itemId: await sendPhoto(token, shot, account) });
    const look = async () => ((await count()) > before ? {} : undefined);
    return makeSure(post, look, { again: true, account });
  }

  async function send(key: string) {
    const shot = find(key);
    if (!shot || getState().ended) return;
    change(patchShot(getState().shots, key, { status: 'uploading', error: undefined }));
    try {
      const { itemId } = await deliver(shot);
      if (find(key)) change(patchShot(getState().shots, key, { status: 'sent', itemId }));
      else takeBack(itemId);
    } catch (error) {
      change(patchShot(getState().shots, key, { status: 'error', error: errorText(error) }));
      isEnd(error);
    }
  }

  function upload(key: string) {
    if (running.has(key)) return;
    const sending = inTurn(() => send(key)).finally(() => running.delete(key));
    running.set(key, sending);
  }

  return {
    state,

    /** Fails when nobody answers. */
    async open() {
      try {
        const capture = await calls.capturePublic(token);
        const { status, count } = capture;
        const own = getState().shots.filter((shot) => shot.status === 'sent').length;
        setState({ capture: { ...capture, count: Math.max(0, count - own) } });
        if (status !== 'open') end(status === 'expired' ? status : 'closed');
      } catch (error) {
        if (!isEnd(error)) throw error;
      }
    },
    leave() {
      if (getState().done) setState({ done: false, capture: null });
    },

    /** "Done" waits for pages that are still being taken. */
    expect(taking: Promise<unknown>) {
      running.set(
        taking,
        taking.finally(() => running.delete(taking)),
      );
    },

    add(photo: CapturePhoto) {
      const { shots, capture } = getState();
      const added = addShot(shots, photo, capture?.max);
      if (added === shots) return;
      change(added);
      upload(added.at(-1)?.key ?? '');
    },

    retake(key: string, photo: CapturePhoto) {
      const before = getState().shots;
      const { list, replaced } = retakeShot(before, key, photo);
      if (!replaced) return;
      change(list);
      takeBack(replaced.itemId);
      upload(list[before.indexOf(replaced)]?.key ?? '');
    },

    remove(key: string) {
      takeBack(find(key)?.itemId);
      change(removeShot(getState().shots, key));
    },

    /** Sends what is left, and tells the laptop that this was all. Fails when that doesn't reach it. */
    async finish() {
      if (getState().finishing) return;
      setState({ finishing: true });
      try {
        // More may come meanwhile, even while the laptop is told.
        do {
          for (const { key } of pendingShots(getState().shots)) upload(key);
          while (running.size > 0) await Promise.all(running.values());
          if (isWaiting() || getState().ended || getState().done) return;
          // Once it is told that all has arrived, the laptop may close the session.
          const look = async () => (await calls.capturePublic(token)).status === 'closed' || undefined;
          await makeSure<unknown>(() => calls.captureDone(token), look, { again: true, account });
          setState({ told: true });
        } while (running.size > 0 || isWaiting());
        setState({ done: true });
      } catch (error) {
        if (!isEnd(error)) throw error;
      } finally {
        setState({ finishing: false });
      }
    },
  };
}
