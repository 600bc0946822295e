/*
 * Draws the parts of the home screen without a microphone or a voice. A chip picks a named state,
 * whose props are laid over a full set of defaults for the hero. The sound level follows from that
 * state, and the word being read aloud is moved by hand with a button. The hero and the spoken
 * text share one reader and one answer.
 */
import { type ComponentProps, useEffect, useState } from 'react';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import type { FaceState } from '#/design/brand/AssistantFace';
import { Button } from '#/design/buttons/Button';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { verbatim } from '#/design/text/verbatim';
import { AskBar } from '#/features/home/AskBar';
import { HomeHero } from '#/features/home/HomeHero';
import { ReadAloud } from '#/features/home/read-aloud';
import { SpokenText } from '#/features/home/SpokenText';
import { speakable } from '#/features/voice/speakable';
import { hintOf } from '#/features/voice/voice-hints';
import { wordSpans } from '#/features/voice/word-times';
import { Specimen } from '#/gallery/Specimen';

const WORDS = 'What is the weather like in Lisbon this weekend, and do I need an umbrella';
const ANSWER = `Mostly **sunny**, with 24 degrees on Saturday.

- On Sunday a shower may pass around noon.
- An umbrella is worth its room in the bag.`;

/**
 * Counted on the speakable form of the answer and not on its markdown, because the word index
 * refers to what is spoken.
 */
const WORD_COUNT = wordSpans(speakable(ANSWER)).length;

const nothing = () => {};
const talk = {
  screenReader: false,
  onType: nothing,
  onTalk: nothing,
  onRelease: nothing,
  onToggle: nothing,
};

/**
 * A state may leave out any prop but the face's own state.
 */
type Shown = Partial<ComponentProps<typeof HomeHero>> & { state: FaceState };

const STATES: Record<string, Shown> = {
  'At rest': { state: 'idle' },
  Listening: { state: 'listening' },
  Hearing: { state: 'listening', heard: WORDS },
  Thinking: { state: 'thinking', hasAnswer: true },
  Speaking: { state: 'speaking', hasAnswer: true },
  Asleep: { state: 'idle', asleep: true },
  'Not allowed': { state: 'idle', hint: hintOf('permBlocked', true) },
};

export function HomeParts() {
  const [name, setName] = useState('At rest');
  const level = useSharedValue(0);
  // The initializer function keeps one reader for the life of the page; a plain argument would
  // build a new one at each drawing.
  const [aloud] = useState(() => new ReadAloud());
  // The button adds one and wraps at the word count, so the last word is followed by word 0.
  const [word, setWord] = useState(4);
  // Hands the answer and the current word to the reader again whenever the word changes.
  useEffect(() => aloud.view.setState({ turnId: '', text: ANSWER, word }, true), [aloud, word]);
  const shown = STATES[name];
  // A state with heard words raises the level to 0.8, and one without them lets it fall to 0. Of
  // the states above, "Hearing" alone has such words.
  useEffect(() => {
    level.value = withTiming(shown?.heard ? 0.8 : 0);
  }, [shown, level]);
  // These defaults are spread before the chosen state. Going from "Thinking" to "At rest"
  // therefore turns hasAnswer back to false, though "At rest" doesn't mention it.
  const hero = { ...talk, level, aloud, heard: '', hint: null, asleep: false, hasAnswer: false, told: false };
  const bar = { ...talk, level, heard: '', onScan: nothing, onLeave: nothing };
  return (
    <>
      <FilterRow>
        {Object.keys(STATES).map((state) => (
          <FilterChip
            key={state}
            label={verbatim(state)}
            selected={state === name}
            onPress={() => setName(state)}
          />
        ))}
      </FilterRow>
      <Specimen title="Ruvo at home">
        <HomeHero {...hero} state="idle" {...shown} />
      </Specimen>
      <Specimen title="Where somebody asks" bare>
        <AskBar {...bar} listening={false} />
        <AskBar {...bar} listening />
        <AskBar {...bar} listening heard={WORDS} />
      </Specimen>
      <Specimen title="Read aloud">
        <SpokenText aloud={aloud} text={ANSWER} onWord={nothing} />
        <Button
          title={verbatim('Next word')}
          kind="secondary"
          size="sm"
          onPress={() => setWord((word + 1) % WORD_COUNT)}
        />
      </Specimen>
    </>
  );
}
