import type { TurnApproval } from '@ruvo/client/transcript/turns';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { useEffect, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { announce } from '#/design/text/announce';
import { speak } from '#/design/text/speak';
import { type Verbatim, verbatim } from '#/design/text/verbatim';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { lookAtCountdown } from './answer-countdown';
import { commandOf, descriptionOf, titleOf } from './approval-words';
import { timerLabel } from './timer-view';

/** Of a command. */
const SPOKEN_MAX = 300;

/** Speaks once about each subject. A list may take a card away and bring it back. */
function speaker() {
  const told = new WeakSet<object>();
  return (about: object, words: Verbatim) => {
    if (told.has(about)) return;
    told.add(about);
    announce(words);
  };
}

const sayQuestion = speaker();
const sayCountdown = speaker();

function spokenQuestion(asked: TurnApproval) {
  const titles = new Set(['Ruvo needs your OK', titleOf(asked)]);
  const command = clipText(commandOf(asked), SPOKEN_MAX);
  return speak(...titles, verbatim(descriptionOf(asked)), verbatim(command));
}

/**
 * Tells a screen reader that there is a question, and what it is about. Who is elsewhere also hears when it will be allowed: only
 * where it is in front can that be held.
 */
export function useAnnounced(approval: TurnApproval, sessionId: string) {
  const [asked] = useState(approval);
  const inFront = useScreenFocused();
  const [wasInFront] = useState(inFront);
  useEffect(() => {
    const question = spokenQuestion(asked);
    if (wasInFront || !sessionId || !asked.requestId) return sayQuestion(asked, question);
    let isOpen = true;
    void lookAtCountdown({ client: ostrel, clock }, sessionId, asked.requestId).then((view) => {
      if (isOpen) sayQuestion(asked, speak(question, view && !view.floor && verbatim(timerLabel(view))));
    });
    return () => {
      isOpen = false;
    };
  }, [asked, wasInFront, sessionId]);
}

/** Tells it that the question will be answered without its reader, and doesn't count along. */
export function useCountdownAnnounced(approval: TurnApproval, label: string | null) {
  const [asked] = useState(approval);
  useEffect(() => {
    if (label) sayCountdown(asked, verbatim(label));
  }, [asked, label]);
}
