/*
 * Shows one card at a time, made from a seed with the button or handed in through an event on the
 * window. Either way the seed goes up by one, and as the key of the sample it makes the new card
 * mount afresh.
 */
import type { CardSpec } from '@ruvo/protocol/live-cards/card-spec';
import { madeCard } from '@ruvo/protocol/live-cards/testing/made-card';
import { seededRandom } from '@ruvo/protocol/values/seeded-random';
import { useEffect, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { LiveSample } from '#/gallery/LiveSample';
import { Specimen } from '#/gallery/Specimen';

/** One card after the other, with whatever a card may hold. */
export function MadeCards() {
  const [{ seed, spec }, show] = useState<{ seed: number; spec?: CardSpec }>({ seed: 0 });

  // Tests bring cards of their own.
  useEffect(() => {
    // Typing in a field sends "input" events too, but those are no CustomEvent and are passed
    // over. The updater reads the current seed, since this listener is made only once.
    const take = (event: Event) => {
      if (event instanceof CustomEvent) show(({ seed }) => ({ seed: seed + 1, spec: event.detail }));
    };
    window.addEventListener('input', take);
    return () => window.removeEventListener('input', take);
  }, []);

  // The card is made from the seed before it is raised, so the first press draws from 0 and labels
  // the card "seed 1".
  const next = () => show({ seed: seed + 1, spec: madeCard(seededRandom(seed)) });
  return (
    <Specimen title="From seeds" bare>
      <Button title={verbatim('Next card')} kind="secondary" onPress={next} />
      {spec ? <LiveSample key={seed} id={`seed ${seed}`} spec={spec} /> : null}
    </Specimen>
  );
}
