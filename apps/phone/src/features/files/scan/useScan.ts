/*
 * Runs the scan screen: it collects photographed or chosen pages, reads codes from the camera and
 * ends by handing a draft to the composer. Pages go through finish(), a code through suggest(),
 * and both meet in handOver(), which stores the draft before the screen closes. State drives what
 * is drawn, while refs hold what must be known at once, between two renders. Leaving with pages
 * that were not handed over asks first.
 */
import { useEffect, useRef, useState } from 'react';
import { haptic } from '#/design/buttons/haptic';
import { confirm, notice } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { useLeaveQuestion } from '#/features/shared/useLeaveQuestion';
import type { CameraHandle } from '#/platform/Camera';
import { choosePictures } from '#/platform/file-pickers';
import type { Picture } from '#/platform/picked-file';
import { openClassCode } from '#/state/class-codes';
import { API_URL, EDGE_URL } from '#/state/connection/server-choice';
import { type ScanDraft, type ScanSuggestion, setScanDraft } from '#/state/scan-draft';
import { classifyCode, type ScannedCode } from './classify-code';
import { codeSuggestions } from './code-suggestions';
import { cleanPayload, isNewCode } from './payload';
import { prepare } from './prepare-page';
import { addPage, MAX_SCAN_PAGES, pageSuggestions, type ScanPage, scanFileName } from './scan-pages';

/** What was photographed or read so far. Nothing of it goes anywhere before it is handed to a composer. */
export function useScan(close: () => void) {
  const [pages, setPages] = useState<ScanPage[]>([]);
  const [busy, setBusy] = useState(false);
  const [code, setCode] = useState<ScannedCode | null>(null);
  // Kept in a ref so that read() sees a change in the very next report. taken is the last code
  // accepted, dismissed the one before the last "keep scanning", and isShown blocks reading while
  // a result or notice is up.
  const camera = useRef<CameraHandle>(null);
  // The camera reports a code many times before the screen has been drawn anew.
  const seen = useRef({ taken: '', dismissed: '', isShown: false });
  // The lock behind busy. State changes only with the next render, so a quick second tap would
  // still find busy false.
  const working = useRef(false);
  const isOpen = useRef(true);
  // State and not a ref, because a render has to lift the leave question before the effect below
  // may close the screen.
  const [isHandedOver, setHandedOver] = useState(false);
  // Looks at isOpen after the answer, as the screen may have gone while the question stood.
  const mayDrop = async () => (await confirmDropping()) && isOpen.current;
  useLeaveQuestion(pages.length > 0 && !isHandedOver, mayDrop);
  // Before that, the pages would hold the screen.
  useEffect(() => {
    if (isHandedOver) close();
  }, [isHandedOver, close]);
  useEffect(() => {
    // Set again on purpose: React's strict mode runs the cleanup and then the effect once more on
    // the same component, which would otherwise leave this false.
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  // Lets one piece of work run at a time and ignores calls made meanwhile. The work has to deal
  // with its own failures, since the lock opens only after it has resolved.
  async function alone(work: () => Promise<void>) {
    if (working.current) return;
    working.current = true;
    setBusy(true);
    await work();
    working.current = false;
    setBusy(false);
  }

  // Adds one by one to the newest list, so the limit also holds within a batch: nine pages and
  // three pictures make ten.
  const add = (pictures: Picture[]) =>
    setPages((all) =>
      pictures.reduce(
        (sum, { width, height, ...file }) => addPage(sum, { ...file, w: width, h: height }),
        all,
      ),
    );

  const shoot = () =>
    alone(async () => {
      if (!camera.current || pages.length >= MAX_SCAN_PAGES) return;
      haptic.commit();
      try {
        add([await camera.current.shoot()]);
      } catch (error) {
        if (isOpen.current) void notice("Couldn't take the photo", wordsOf(error));
      }
    });

  async function choose() {
    // Negative room can't occur, but zero can. With ten pages the picker is still asked for one
    // picture; addPage drops it, and as 1 > 0 the notice explains why.
    const room = MAX_SCAN_PAGES - pages.length;
    try {
      const chosen = await choosePictures(Math.max(1, room));
      add(chosen);
      // Not every picker knows a limit.
      if (chosen.length > room) void notice('Only ten pages fit', 'The other photos were left out.');
    } catch (error) {
      void notice("Couldn't open your photos", wordsOf(error));
    }
  }

  function handOver(draft: ScanDraft) {
    // Who has closed the screen meanwhile wants none of it.
    if (!isOpen.current) return;
    // Makes a second hand-over do nothing, even before the screen is gone.
    isOpen.current = false;
    setScanDraft(draft);
    setHandedOver(true);
  }

  const finish = () =>
    alone(async () => {
      if (pages.length === 0) return;
      // One time for all pages, so that their names differ only in the page number.
      const time = new Date();
      // Pages are prepared side by side, yet Promise.all returns them in page order.
      const files = await Promise.all(
        pages.map((page, index) => prepare(page, scanFileName(time, index + 1, pages.length))),
      );
      handOver({ files, text: '', suggestions: pageSuggestions(pages.length) });
    });

  async function read(text: string) {
    const { current } = seen;
    if (current.isShown || !isNewCode(text, current.taken, current.dismissed)) return;
    // Stored cleaned, because isNewCode compares cleaned texts, and stored before anything is
    // awaited, so that the next report of the same code is dropped.
    current.taken = cleanPayload(text);
    const found = classifyCode(text, [API_URL, EDGE_URL]);
    haptic.success();
    // No token means an ordinary code, which is shown with its suggestions. One with a token is a
    // class code and goes to openClassCode if something is registered there.
    if (found.token === undefined) {
      current.isShown = true;
      return setCode(found);
    }
    const open = openClassCode.get();
    if (open) return open(found.token);
    current.isShown = true;
    await notice("Class codes can't be opened here yet.", 'You can still scan pages and other codes.');
    current.isShown = false;
  }

  function keepScanning() {
    // Moves the last code to dismissed, so that it doesn't come straight back while still in view.
    // Only one is remembered: after A and then B were dismissed, A can be read again.
    seen.current = { taken: '', dismissed: seen.current.taken, isShown: false };
    setCode(null);
  }

  return {
    camera,
    pages,
    busy,
    code,
    shoot,
    choose,
    finish,
    read,
    keepScanning,
    // Compares objects and not addresses, so a picture that was added twice loses only the one
    // copy.
    remove: (page: ScanPage) => setPages((all) => all.filter((one) => one !== page)),
    async suggest({ prompt }: ScanSuggestion) {
      // The draft of a code carries no files, so pages taken before would be lost; hence the
      // question.
      if (!code || (pages.length > 0 && !(await mayDrop()))) return;
      handOver({ files: [], text: prompt, suggestions: codeSuggestions(code) });
    },
  };
}

const confirmDropping = () =>
  confirm({
    title: 'Leave without finishing?',
    action: 'Discard pages',
    cancel: 'Stay',
    destructive: true,
  });

export type Scanning = ReturnType<typeof useScan>;

const wordsOf = (error: unknown) => (error instanceof Error ? verbatim(error.message) : undefined);
