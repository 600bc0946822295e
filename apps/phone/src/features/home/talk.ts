// What somebody says to Ruvo on the home screen: it becomes a message once they let go.

import { createStore } from 'zustand/vanilla';
import { haptic } from '#/design/buttons/haptic';
import { findHindrance } from '#/features/voice/find-hindrance';
import { type ListenHandle, listen } from '#/features/voice/listen';
import { canJudge } from '#/features/voice/looks-like-approval';
import { mergeDictation } from '#/features/voice/merge-dictation';
import { phoneLanguage } from '#/features/voice/phone-language';
import { isTap } from '#/features/voice/tap';
import { errorHint, hintOf, type VoiceHint } from '#/features/voice/voice-hints';
import { toVoiceTurn } from '#/features/voice/voice-turn';
import { clock } from '#/platform/clock';
import { onForegroundChange } from '#/platform/foreground';
import { accountSignal } from '#/state/account/account-signal';
import { getState } from '#/state/account/account-store';
import { approvalPending } from '#/state/account/selectors';

interface TalkState {
  listening: boolean;
  /** All that was heard since the finger came. */
  heard: string;
  /** Why nothing came of it. */
  hint: VoiceHint | null;
}

interface Listener {
  /** Sends what was said. */
  send: (message: string) => void;
  /** Puts it into the field, for a hand to send. */
  write: (text: string) => void;
  /** Whether such words still stand there: what is said next belongs to them. */
  isHalfSaid: () => boolean;
  /** How loud it is, from 0 to 1. */
  onLevel: (level: number) => void;
}

const AT_REST: TalkState = { listening: false, heard: '', hint: null };

export class Talk {
  readonly view = createStore<TalkState>(() => AT_REST);
  #attempt = new AbortController();
  #session: ListenHandle | null = null;
  /** A finger is there, or somebody has yet to say that they are done. */
  #isWanted = false;
  #pressedAt = 0;
  /** Long enough for a word, although none may be in yet. */
  #hasSpoken = false;
  /** A new press came before the last words were in: "Delete all the photos" may have gone on. */
  #lacksWords = false;

  constructor(private readonly listener: Listener) {}

  /** Returns what ends it, for when the screen goes. */
  attach(): () => void {
    const account = accountSignal();
    // Nobody is listened to behind another app. The question whether Ruvo may listen isn't one.
    const unwatch = onForegroundChange((inFront) => {
      if (!inFront && this.#session) this.leave();
    });
    return () => {
      unwatch();
      if (account.aborted) this.#drop();
      else this.#giveBack();
    };
  }

  async start() {
    if (this.#isWanted) return;
    // Who goes on before the last words are in goes on with the same text.
    const before = this.view.getState().heard;
    const lacksWords = this.#lacksWords || before !== '' || (this.#session !== null && this.#hasSpoken);
    this.#drop();
    this.#lacksWords = lacksWords;
    this.#pressedAt = clock.elapsed();
    this.view.setState({ heard: before });
    this.#isWanted = true;
    haptic.tap();
    const { signal } = (this.#attempt = new AbortController());
    const hindrance = await findHindrance(signal);
    if (signal.aborted) return;
    if (hindrance) return this.#giveBack(hindrance.hint && inPlace(hindrance.hint));
    // Who spoke until now spoke to nobody.
    if (!this.#isWanted) return this.#giveBack(before ? null : hintOf('errNoSpeech'));
    this.#listen(before);
  }

  /** What was said last is still heard. */
  stop() {
    if (!this.#isWanted) return;
    this.#isWanted = false;
    this.#hasSpoken = !isTap(clock.elapsed() - this.#pressedAt);
    this.#session?.stop();
  }

  /** For who can't hold anything. Until the last words are in, the button still says that it stops. */
  toggle() {
    if (this.#isWanted) this.stop();
    else if (!this.view.getState().listening) void this.start();
  }

  /** Something else is in front now. */
  leave() {
    if (this.#isWanted) this.#giveBack();
  }

  dismissHint = () => this.view.setState({ hint: null });

  #listen(before: string) {
    const all = (heard: string) => mergeDictation(before, heard);
    // It may be over before `listen` returns.
    this.view.setState({ listening: true });
    try {
      this.#session = listen(
        {
          onPartial: (heard) => this.view.setState({ heard: all(heard), hint: null }),
          onFinal: (heard) => this.view.setState({ heard: all(heard) }),
          onLevel: this.listener.onLevel,
          onError: (code, message) => this.view.setState({ hint: errorHint(code, message) }),
          onEnd: (isWhole) => this.#end(isWhole),
        },
        // A pause is no end while the finger stays.
        { continuous: true },
      );
    } catch {
      this.#giveBack(hintOf('orbTypeInstead'));
    }
  }

  #end(isWhole: boolean) {
    const { heard, hint } = this.view.getState();
    const isMessage = isWhole && !this.#lacksWords && !this.listener.isHalfSaid();
    if (heard && isMessage && canJudge(phoneLanguage())) this.#hear(heard);
    else this.#giveBack(heard ? hint : (hint ?? hintOf('errNoSpeech')));
  }

  /** Half a sentence isn't sent, and isn't lost either. */
  #giveBack(hint: VoiceHint | null = null) {
    const { heard } = this.view.getState();
    const turn = heard ? turnFor(heard) : null;
    // A mere yes is refused, as a whole sentence would be.
    if (turn && !turn.ok && !turn.text) return this.#hear(heard);
    this.#drop(hint);
    if (heard) this.listener.write(heard);
  }

  #hear(text: string) {
    const turn = turnFor(text);
    this.#drop(turn.ok ? null : { key: 'raw', message: turn.hint });
    if (turn.ok) this.listener.send(turn.message);
    else if (turn.text) this.listener.write(turn.text);
  }

  #drop(hint: VoiceHint | null = null) {
    this.#attempt.abort();
    this.#session?.abort();
    this.#session = null;
    this.#isWanted = false;
    this.#lacksWords = false;
    this.view.setState({ ...AT_REST, hint });
  }
}

const turnFor = (text: string) =>
  toVoiceTurn(text, { approvalPending: approvalPending(getState()), lang: phoneLanguage() });

/** Where typing is the way out, the hint says so. */
const inPlace = (hint: VoiceHint): VoiceHint => (hint.key === 'micRetry' ? hintOf('orbTypeInstead') : hint);
