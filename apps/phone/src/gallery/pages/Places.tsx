/*
 * Shows the notice for a nearby place twice, with short and with very long text, to see how it
 * wraps. Dismissing does nothing.
 */
import { PlaceNotice } from '#/features/places/PlaceNotice';
import { Specimen } from '#/gallery/Specimen';

export const Places = () => (
  <Specimen title="What a place reminds of">
    <PlaceNotice title="You are near the market" body="Buy milk" onDismiss={() => {}} />
    <PlaceNotice
      title="You are near Maison de la Culture, Boulevard Saint-Laurent"
      body="Ask whether they still have the green umbrella that was left under the third seat from the left on the evening of the concert (+2 more)"
      onDismiss={() => {}}
    />
  </Specimen>
);
