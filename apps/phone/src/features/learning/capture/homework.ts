// Pages that a student hands in. Nothing leaves the phone before they do.

import { isRefused } from '@ruvo/client/calls/errors';
import { withTimeLimit } from '@ruvo/client/calls/time-limit';
import type { EduApi } from '@ruvo/client/learning/edu-api';
import type { Submission } from '@ruvo/protocol/learning/class-answers';
import { createStore } from 'zustand/vanilla';
import { insist, makeSure } from '#/features/shared/make-sure';
import { clock } from '#/platform/clock';
import type { Attempt, Pages } from './kept-pages';
import type { SendPhoto } from './send-photo';
import {
  addShot,
  type CapturePhoto,
  type CaptureShot,
  defaultAssignment,
  followQuestions,
  patchShot,
  removeShot,
  retakeShot,
  toggleQuestion,
} from './shots';

interface HomeworkState extends Pages {
  /** While it is handed in, and from then on. */
  progress: { done: number; total: number } | null;
  isHandedIn: boolean;
}

interface Given {
  /** What was left of it when the app ended. */
  pages: Pages;
  account: AbortSignal;
  calls: Pick<EduApi, 'createCapture' | 'capture' | 'submit' | 'submissions' | 'closeCapture'>;
  sendPhoto: SendPhoto;
  keep: (before: Pages, now: Pages) => Pages;
}

/** Work may be due any minute: nothing holds it up for longer. */
const PATIENCE_MS = 5000;

const idsOf = (submissions: readonly Submission[]) =>
  submissions.filter(({ status }) => status !== 'missing').map(({ id }) => id);

/** It stands there beside what was handed in before, or in its place. */
export const hasArrived = ({ pages, earlier }: Attempt, submissions: readonly Submission[]) =>
  submissions.some(
    ({ id, status, pages: there }) =>
      status !== 'missing' &&
      there.length === pages.length &&
      (earlier?.includes(id) === false ||
        pages.every(({ blob }) => there.some(({ url }) => url.includes(blob)))),
  );

const unsent = ({ itemId: _, captureId: __, ...shot }: CaptureShot): CaptureShot => shot;

export type Homework = ReturnType<typeof homework>;

export function homework(assignmentId: string, { pages, account, calls, sendPhoto, keep }: Given) {
  const state = createStore<HomeworkState>(() => ({ ...pages, progress: null, isHandedIn: false }));
  const { getState, setState } = state;

  function put(changes: Partial<Pages>) {
    if (account.aborted) return;
    const { progress: _, isHandedIn: __, ...before } = getState();
    setState(keep(before, { ...before, ...changes }));
  }
  /** What is on its way doesn't change any more. */
  const change = (changes: Partial<Pages>) => {
    if (!getState().progress) put(changes);
  };

  function showProgress() {
    const { shots } = getState();
    setState({ progress: { done: shots.filter(({ itemId }) => itemId).length, total: shots.length } });
  }

  async function upload(shot: CaptureShot): Promise<void> {
    const earlier = getState().session;
    const target = { kind: 'submission', id: assignmentId };
    const session = earlier ?? (await insist(() => calls.createCapture(target), account));
    if (!earlier) put({ session });
    try {
      const itemId = await sendPhoto(session.token, shot, account);
      put({ shots: patchShot(getState().shots, shot.key, { itemId, captureId: session.id }) });
    } catch (error) {
      if (!isRefused(error)) throw error;
      // Sessions last only some minutes.
      put({ session: undefined });
      if (!earlier) throw error;
      await upload(shot);
    }
  }

  const itemsIn = (id: string) =>
    insist(() => calls.capture(id), account).then(
      ({ items }) => items,
      (error) => {
        if (isRefused(error)) return [];
        throw error;
      },
    );

  /** Sends the pages that the server doesn't have yet. Gives the stored file of each. */
  async function sendAll(isSecond = false): Promise<string[]> {
    for (const shot of getState().shots) {
      if (!shot.itemId) await upload(shot);
      showProgress();
    }
    const { shots } = getState();
    const sessions = new Set(shots.map(({ captureId = '' }) => captureId));
    const items = (await Promise.all([...sessions].map(itemsIn))).flat();
    const files = shots.map(({ itemId }) => items.find(({ id }) => id === itemId)?.blob);
    if (files.every((file) => file !== undefined)) return files;
    put({ shots: shots.map((shot, page) => (files[page] ? shot : unsent(shot))), session: undefined });
    if (isSecond) throw new Error("A page didn't arrive. Try again.");
    return sendAll(true);
  }

  const isThere = async (sent: Attempt) => hasArrived(sent, await calls.submissions(assignmentId));

  /** Undefined when the server doesn't tell soon. */
  const whatIsThere = () =>
    withTimeLimit(clock, PATIENCE_MS, () => calls.submissions(assignmentId)).catch(() => undefined);

  async function handIn(mayReplace: () => Promise<boolean>): Promise<boolean> {
    const there = await insist(whatIsThere, account);
    const earlier = there && idsOf(there);
    const { attempt: last } = getState();
    const isFirst = earlier?.length === 0 || (last && there && hasArrived(last, there));
    if (!isFirst && !(await mayReplace())) return false;
    const files = await sendAll();
    const { matches, attempt, session } = getState();
    const submitted = files.map((blob, page) => ({ blob, questionIds: matches?.[page] ?? [] }));
    const isSame = JSON.stringify(attempt?.pages) === JSON.stringify(submitted);
    if (!attempt || !isSame || !(await insist(() => isThere(attempt), account))) {
      const now = { pages: submitted, earlier };
      put({ attempt: now });
      const look = async () => (await isThere(now)) || undefined;
      try {
        await makeSure<unknown>(() => calls.submit(assignmentId, { pages: submitted }), look, { account });
      } catch (error) {
        // Perhaps the server doesn't have the files any more.
        if (isRefused(error)) {
          put({ shots: getState().shots.map(unsent), session: undefined, attempt: undefined });
        }
        throw error;
      }
    }
    if (session) void calls.closeCapture(session.id).catch(() => {});
    return true;
  }

  return {
    state,
    add: (photo: CapturePhoto) => change({ shots: addShot(getState().shots, photo) }),
    retake: (key: string, photo: CapturePhoto) =>
      change({ shots: retakeShot(getState().shots, key, photo).list }),
    remove: (key: string) => change({ shots: removeShot(getState().shots, key) }),

    /** Goes on to say which page answers what. It begins with a guess. */
    match: (questionIds: readonly string[]) =>
      change({ matches: defaultAssignment(getState().shots.length, questionIds) }),
    backToCamera: () => change({ matches: null }),
    toggle(page: number, questionId: string) {
      const { matches } = getState();
      if (matches) change({ matches: toggleQuestion(matches, page, questionId) });
    },
    follow(questionIds: readonly string[]) {
      const { matches } = getState();
      const now = matches && followQuestions(matches, questionIds);
      if (now !== matches) change({ matches: now });
    },

    /**
     * Tells whether it was handed in. Fails as its calls do, and everything stays for another try. `mayReplace` is asked where
     * something else was handed in before, perhaps on another device.
     */
    async submit(mayReplace: () => Promise<boolean>): Promise<boolean> {
      const { shots, progress } = getState();
      if (progress || shots.length === 0) return false;
      showProgress();
      try {
        const isHandedIn = await handIn(mayReplace);
        setState(isHandedIn ? { isHandedIn } : { progress: null });
        return isHandedIn;
      } catch (error) {
        setState({ progress: null });
        throw error;
      }
    },
  };
}
