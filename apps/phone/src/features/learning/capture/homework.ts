// Pages that a student hands in. Nothing leaves the phone before they do.

import type { EduApi } from '@ruvo/client/learning/edu-api';
import { createStore } from 'zustand/vanilla';
import {
  addShot,
  type CapturePhoto,
  type CaptureShot,
  defaultAssignment,
  removeShot,
  retakeShot,
  toggleQuestion,
} from './shots';

interface HomeworkState {
  shots: readonly CaptureShot[];
  /** Which questions each page answers. Null while pages are taken. */
  matches: readonly (readonly string[])[] | null;
  /** While it is handed in. */
  progress: { done: number; total: number } | null;
}

type HomeworkCalls = Pick<EduApi, 'createCapture' | 'captureUpload' | 'capture' | 'submit' | 'closeCapture'>;

interface Given {
  calls: HomeworkCalls;
  read: (photo: CapturePhoto) => Promise<BodyInit>;
}

export type Homework = ReturnType<typeof homework>;

export function homework(assignmentId: string, { calls, read }: Given) {
  const state = createStore<HomeworkState>(() => ({ shots: [], matches: null, progress: null }));
  const { getState, setState } = state;

  async function send(shots: readonly CaptureShot[], matches: HomeworkState['matches']) {
    const { id, token } = await calls.createCapture({ kind: 'submission', id: assignmentId });
    const sent: string[] = [];
    for (const shot of shots) {
      const { itemId } = await calls.captureUpload(token, await read(shot), shot.mime);
      sent.push(itemId);
      setState({ progress: { done: sent.length, total: shots.length } });
    }
    const { items } = await calls.capture(id);
    const pages = sent.map((itemId, page) => {
      const blob = items.find((item) => item.id === itemId)?.blob;
      if (!blob) throw new Error("A page didn't arrive. Try again.");
      return { blob, questionIds: matches?.[page] ?? [] };
    });
    await calls.submit(assignmentId, { pages });
    void calls.closeCapture(id).catch(() => {});
  }

  return {
    state,
    add: (photo: CapturePhoto) => setState(({ shots }) => ({ shots: addShot(shots, photo) })),
    retake: (key: string, photo: CapturePhoto) =>
      setState(({ shots }) => ({ shots: retakeShot(shots, key, photo).list })),
    remove: (key: string) => setState(({ shots }) => ({ shots: removeShot(shots, key) })),

    /** Goes on to say which page answers what. It begins with a guess. */
    match: (questionIds: readonly string[]) =>
      setState(({ shots }) => ({ matches: defaultAssignment(shots.length, questionIds) })),
    backToCamera: () => setState({ matches: null }),
    toggle: (page: number, questionId: string) =>
      setState(({ matches }) => ({ matches: matches && toggleQuestion(matches, page, questionId) })),

    /** Tells whether it was handed in. Fails as its calls do, and everything stays for another try. */
    async submit(): Promise<boolean> {
      const { shots, matches, progress } = getState();
      if (progress || shots.length === 0) return false;
      setState({ progress: { done: 0, total: shots.length } });
      try {
        await send(shots, matches);
        return true;
      } finally {
        setState({ progress: null });
      }
    },
  };
}
