/*
 * Plays a canned answer into Markdown as if it were being streamed. Each change of the text starts
 * a timer for the next slice, until the whole of ANSWER is shown; an event on the window can also
 * set the text directly.
 */
import { useEffect, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { Markdown } from '#/features/rich-text/Markdown';
import { ANSWER } from '#/gallery/answers';
import '#/gallery/pretended-files';
import { Specimen } from '#/gallery/Specimen';

/**
 * Nine characters a step, so a step can end inside a word or in the middle of Markdown syntax.
 */
const STEP = 9;
const FRAME_MS = 32;

/** An answer as it comes, word by word. */
export function ArrivingAnswer() {
  const [text, setText] = useState('');
  const [isGrowing, setIsGrowing] = useState(false);

  useEffect(() => {
    if (!isGrowing) return;
    // One timer per render: the lengths go 0, 9, 18 and so on. The last slice may ask for more
    // than is left, which slice allows.
    const timer = setTimeout(() => {
      setText(ANSWER.slice(0, text.length + STEP));
      setIsGrowing(text.length + STEP < ANSWER.length);
    }, FRAME_MS);
    // Without this, a timer from before a new start would still write its longer text over the
    // emptied one.
    return () => clearTimeout(timer);
  }, [isGrowing, text]);

  // Whoever measures how long this takes writes by hand.
  useEffect(() => {
    const write = (event: Event) => {
      // Typing in a field also fires input, but not as a CustomEvent, so it passes by here.
      if (event instanceof CustomEvent) setText(event.detail);
    };
    window.addEventListener('input', write);
    return () => window.removeEventListener('input', write);
  }, []);

  const begin = () => {
    setText('');
    setIsGrowing(true);
  };
  return (
    <Specimen title="Word by word" bare>
      <Button title={verbatim('Write')} kind="secondary" onPress={begin} />
      <Markdown text={text} streaming={isGrowing || text !== ANSWER} />
    </Specimen>
  );
}
