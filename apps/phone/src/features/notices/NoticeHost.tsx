import { type Href, router, usePathname } from 'expo-router';
import { useEffect, useRef } from 'react';
import { goToPlace } from '#/design/headers/go-to-place';
import { confirm } from '#/design/overlays/dialog';
import { verbatim } from '#/design/text/verbatim';
import { clock } from '#/platform/clock';
import type { NoticeAnswer } from '#/platform/notice';
import { onNoticeAnswer } from '#/platform/notice-answers';
import { setState, useStore } from '#/state/account/account-store';
import { answerNotice } from './answer-notice';
import { syncPush } from './push';
import { startNotifications } from './start-notifications';

/** Without signal an answer may take minutes. Whoever gave it does something else by then. */
const GONE_ON_MS = 5000;

/** Stands beside the screens, and opens those to which notifications lead. */
export function NoticeHost() {
  const signedIn = useStore((state) => state.signedIn);
  useEffect(startNotifications, []);
  useEffect(() => {
    if (signedIn) void syncPush();
  }, [signedIn]);
  useNotificationRouting(signedIn);
  const isSignedOut = useStore((state) => state.booted && !state.signedIn);
  // What is pressed while nobody is signed in must not wait for whoever comes next.
  useEffect(() => (isSignedOut ? onNoticeAnswer(forget) : undefined), [isSignedOut]);
  return null;
}

function forget({ text }: NoticeAnswer) {
  if (text?.trim()) setState({ notice: 'words_lost' });
}

function useNotificationRouting(signedIn: boolean) {
  const here = usePathname();
  const path = useRef(here);
  path.current = here;
  // The sign-in screen leaves for another one first, which would take the place of what a notification opens.
  const active = signedIn && here !== '/sign-in';
  useEffect(() => {
    if (!active) return;
    return onNoticeAnswer(async (answer) => {
      const pressedAt = clock.elapsed();
      const route = await answerNotice(answer);
      const isLate = clock.elapsed() - pressedAt > GONE_ON_MS;
      if (route && isLate && !(await mayLead(answer.notice.title))) return;
      // The router would put a second screen above the one that is there.
      if (route?.startsWith('/calendar')) goToPlace(route as Href);
      else if (route && route !== path.current) router.navigate(route as Href);
    });
  }, [active]);
}

const mayLead = (title: string) => confirm({ title: verbatim(title), action: 'Open chat', cancel: 'Later' });
