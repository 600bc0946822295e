// Speech becomes text in the composer: while a finger holds the microphone, or from a recording.

import { createStore } from 'zustand/vanilla';
import { haptic } from '#/design/buttons/haptic';
import { announce } from '#/design/text/announce';
import { verbatim } from '#/design/text/verbatim';
import { findHindrance } from '#/features/voice/find-hindrance';
import { type ListenHandle, listen } from '#/features/voice/listen';
import { micReady } from '#/features/voice/readiness';
import { isTap } from '#/features/voice/tap';
import { errorHint, hintOf, micHint, type VoiceHint } from '#/features/voice/voice-hints';
import { memoProblem } from '#/features/voice/voice-memo';
import { dt } from '#/i18n/dictation-texts';
import { clock } from '#/platform/clock';
import { chooseRecording } from '#/platform/file-pickers';
import { onForegroundChange } from '#/platform/foreground';
import { dictateAfter, findAgain, giveAway, writeHeard } from './dictated-words';

interface DictationState {
  /** "importing" turns a recording into text. */
  mode: 'idle' | 'starting' | 'listening' | 'importing';
  hint: VoiceHint | null;
  /** Whether there is a microphone to speak into. */
  supported: boolean;
}

/** The text that is dictated into, and written by others meanwhile. */
interface DictationField {
  read: () => string;
  write: (text: string) => void;
  /** How loud it is, from 0 to 1. */
  onLevel: (level: number) => void;
}

interface Press {
  at: number;
  isDown: boolean;
}

const UNREADABLE: VoiceHint = {
  key: 'raw',
  message: "That recording couldn't be turned into text. Try an mp3 or wav file.",
};

/** They tell to speak up, or of other apps. */
const ABOUT_MICROPHONE = new Set(['errNoSpeech', 'errAudioCapture']);

export class Dictation {
  readonly view = createStore<DictationState>(() => ({ mode: 'idle', hint: null, supported: false }));
  #isHere = false;
  #attempt = new AbortController();
  #press: Press | null = null;
  #session: ListenHandle | null = null;
  /** It was stopped, and its last words are on their way. */
  #isFinishing = false;
  #written = dictateAfter('');
  /** What was written before may still be on screen. */
  #shown = this.#written;
  #heard = '';

  constructor(private readonly field: DictationField) {}

  /** Returns what ends it, for when the composer goes. */
  attach(): () => void {
    this.#isHere = true;
    const probe = async () => this.view.setState({ supported: (await micReady()).ok });
    void probe();
    // Nobody is listened to behind another app.
    const leave = onForegroundChange((inFront) => (inFront ? void probe() : this.finish()));
    return () => {
      leave();
      this.#isHere = false;
      this.#giveUp();
    };
  }

  startHold() {
    // Most of what was said before stands there already, and nobody speaks in vain.
    if (this.#isFinishing) this.#drop();
    // A press ends what began without a finger.
    else this.finish();
    if (!this.#isFree()) return;
    const press = { at: clock.elapsed(), isDown: true };
    this.#press = press;
    void this.#begin(press);
  }

  endHold() {
    const press = this.#press;
    this.#press = null;
    if (!press || this.#is('idle')) return;
    press.isDown = false;
    if (isTap(clock.elapsed() - press.at)) {
      if (this.#session) this.#write('');
      this.#drop(hintOf('holdToTalk'));
    } else if (this.#session) {
      haptic.success();
      this.finish();
    }
  }

  /** For who can't hold anything. */
  async toggle() {
    if (this.#is('listening')) this.finish();
    else if (this.#isFree() && (await this.#begin())) announce(verbatim(dt('listeningNow')));
  }

  /** What was said last is still written. */
  finish() {
    if (!this.#is('listening') || this.#isFinishing) return;
    this.#isFinishing = true;
    this.#session?.stop();
  }

  /** Another screen is in front of the composer. */
  leave() {
    if (this.#is('starting')) this.#giveUp();
    else this.finish();
  }

  /** A recording may be long, or the wrong one, and nothing can be sent meanwhile. What was heard of it stays. */
  endMemo() {
    if (this.#is('importing')) this.#giveUp();
  }

  async importMemo() {
    if (!this.#is('idle')) return;
    this.dismissHint();
    const [memo] = await chooseRecording();
    if (!memo || !this.#isHere || !this.#is('idle')) return;
    const problem = memoProblem(memo);
    if (problem) this.view.setState({ hint: { key: 'raw', message: problem } });
    else await this.#begin(undefined, memo.uri);
  }

  dismissHint = () => this.view.setState({ hint: null });

  /** Somebody speaks, and holds something else. */
  showTheWay = () => this.view.setState({ hint: hintOf('holdToTalk') });

  /** The text may have changed. One that was emptied is on its way, or unwanted: nothing more is added to it. */
  follow() {
    if (!this.#session) return;
    const text = this.field.read();
    if (text === this.#written.text) this.#shown = this.#written;
    if (text === this.#shown.text) return;
    if (!text) return this.#drop();
    const known = findAgain(this.#written, text);
    const earlier = known ? null : findAgain(this.#shown, text);
    this.#written = known ?? earlier ?? giveAway(this.#written, text);
    this.#shown = this.#written;
    // Somebody typed before the latest words were on screen: they are written once more.
    if (earlier) this.#put(this.#heard);
  }

  #is(mode: DictationState['mode']) {
    return this.view.getState().mode === mode;
  }

  #isFree() {
    return this.#is('idle') && this.view.getState().supported;
  }

  async #begin(press?: Press, audioUri?: string): Promise<boolean> {
    this.#attempt.abort();
    const { signal } = (this.#attempt = new AbortController());
    this.view.setState({ mode: audioUri ? 'importing' : 'starting', hint: null });
    const hindrance = await findHindrance(signal, audioUri);
    if (signal.aborted) return false;
    if (hindrance) {
      if (hindrance.noMicrophone) this.view.setState({ supported: false });
      this.#drop(hindrance.hint);
      return false;
    }
    if (press && !press.isDown) {
      // Who spoke until now spoke to nobody. A tap was told so already.
      if (this.#is('starting')) this.#drop(hintOf('errNoSpeech'));
      return false;
    }
    if (!this.#listen(audioUri)) return false;
    if (press) haptic.tap();
    return true;
  }

  #listen(audioUri?: string): boolean {
    this.#written = dictateAfter(this.field.read());
    this.#shown = this.#written;
    this.#heard = '';
    const write = (heard: string) => this.#write(heard);
    try {
      this.#session = listen(
        {
          onPartial: write,
          onFinal: write,
          onLevel: this.field.onLevel,
          onError: (code, message) => {
            const hint = errorHint(code, message);
            const isMisleading = audioUri && hint && ABOUT_MICROPHONE.has(hint.key);
            this.view.setState({ hint: isMisleading ? UNREADABLE : hint });
          },
          onEnd: () => {
            this.#session = null;
            const isUnread = audioUri && this.#written.heard === 0;
            this.#drop(this.view.getState().hint ?? (isUnread ? UNREADABLE : null));
          },
        },
        { continuous: true, audioUri },
      );
    } catch {
      this.#drop(micHint('probe-failed'));
      return false;
    }
    if (!audioUri) this.view.setState({ mode: 'listening' });
    return true;
  }

  #write(heard: string) {
    this.follow();
    this.#heard = heard;
    if (this.#session) this.#put(heard);
  }

  #put(heard: string) {
    const { text } = this.#written;
    this.#written = writeHeard(this.#written, heard);
    if (this.#written.text !== text) this.field.write(this.#written.text);
  }

  #giveUp() {
    this.#attempt.abort();
    this.#drop();
  }

  /** Ends what is going on, without another word. */
  #drop(hint: VoiceHint | null = null) {
    this.#session?.abort();
    this.#session = null;
    this.#isFinishing = false;
    this.view.setState({ mode: 'idle', hint });
  }
}
