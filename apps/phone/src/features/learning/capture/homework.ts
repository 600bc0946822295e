// Pages that a student hands in. Nothing leaves the phone before they do.

import type { EduApi } from '@ruvo/client/learning/edu-api';
import type { Submission } from '@ruvo/protocol/learning/class-answers';
import { createStore } from 'zustand/vanilla';
import { insist, makeSure } from '#/features/shared/make-sure';
import type { Pages } from './kept-pages';
import type { SendPhoto } from './send-photo';
import {
  addShot,
  type CapturePhoto,
  defaultAssignment,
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

/** Whether all of these stored files were handed in. */
export const areHandedIn = (files: readonly string[], submissions: readonly Submission[]) => {
  const pages = submissions.flatMap((own) => own.pages);
  return files.every((file) => pages.some(({ url }) => url.includes(file)));
};

export type Homework = ReturnType<typeof homework>;

export function homework(assignmentId: string, { pages, account, calls, sendPhoto, keep }: Given) {
  const state = createStore<HomeworkState>(() => ({ ...pages, progress: null, isHandedIn: false }));
  const { getState, setState } = state;

  const change = (changes: Partial<Pages>) => {
    const { shots, matches, progress } = getState();
    if (!progress) setState(keep({ shots, matches }, { shots, matches, ...changes }));
  };

  async function send(all: Pages) {
    const { shots, matches } = all;
    const target = { kind: 'submission', id: assignmentId };
    const { id, token } = await insist(() => calls.createCapture(target), account);
    const sent: string[] = [];
    for (const shot of shots) {
      sent.push(await insist(() => sendPhoto(token, shot, account), account));
      setState({ progress: { done: sent.length, total: shots.length } });
    }
    const { items } = await insist(() => calls.capture(id), account);
    const submitted = sent.map((itemId, page) => {
      const blob = items.find((item) => item.id === itemId)?.blob;
      if (!blob) throw new Error("A page didn't arrive. Try again.");
      return { blob, questionIds: matches?.[page] ?? [] };
    });
    const files = submitted.map(({ blob }) => blob);
    keep(all, { ...all, sent: files });
    const look = async () => areHandedIn(files, await calls.submissions(assignmentId)) || undefined;
    await makeSure<unknown>(() => calls.submit(assignmentId, { pages: submitted }), look, { account });
    void calls.closeCapture(id).catch(() => {});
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

    /** Tells whether it was handed in. Fails as its calls do, and everything stays for another try. */
    async submit(): Promise<boolean> {
      const { shots, matches, progress } = getState();
      if (progress || shots.length === 0) return false;
      setState({ progress: { done: 0, total: shots.length } });
      try {
        await send({ shots, matches });
        setState({ isHandedIn: true });
        return true;
      } catch (error) {
        setState({ progress: null });
        throw error;
      }
    },
  };
}
