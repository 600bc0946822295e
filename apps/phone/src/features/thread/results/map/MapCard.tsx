/*
 * Puts a map result together as one card: the drawing first, then the legs, places and steps, and
 * at the foot the origin of the data with links to map apps. The words for the title, the subtitle
 * and the origin come from map-words, and title and subtitle also make up the spoken label of the
 * drawing.
 */
import type { MapCardData } from '@ruvo/client/results/map';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { openLink } from '#/features/thread/results/open-link';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { trf } from '#/i18n/lookup';
import { Legs } from './Legs';
import { MapDrawing } from './MapDrawing';
import { mapOrigin, mapSubtitle, mapTitle } from './map-words';
import { Places } from './Places';
import { RouteSteps } from './RouteSteps';

/** A way from one place to another, or places that lie near. */
export const MapCard = memo(({ m }: { m: MapCardData }) => {
  // Each list decides for itself whether its part shows, so an empty one leaves no gap. The view
  // picks only the icon here.
  const { view, legs, places, steps } = m;
  const title = mapTitle(m);
  // This can be empty. The card then gets undefined, and the filter keeps a stray comma out of the
  // label: "3 places" alone gives "Map: 3 places".
  const subtitle = mapSubtitle(m);
  return (
    <ResultCard
      icon={view === 'route' ? 'navigate-outline' : 'location-outline'}
      title={verbatim(title)}
      subtitle={subtitle ? verbatim(subtitle) : undefined}
    >
      <MapDrawing m={m} label={trf('Map: {what}', { what: [title, subtitle].filter(Boolean).join(', ') })} />
      {legs.length > 0 ? <Legs legs={legs} /> : null}
      {places.length > 0 ? <Places places={places} /> : null}
      {steps.length > 0 ? <RouteSteps steps={steps} /> : null}
      <View style={styles.foot}>
        <Text style={styles.note}>{verbatim(mapOrigin(m))}</Text>
        <MapLinks m={m} />
      </View>
    </ResultCard>
  );
});

/**
 * The link is the condition for both buttons: an appleLink alone shows nothing. Only when there
 * are two do the titles name the services, to tell them apart.
 */
function MapLinks({ m: { link, appleLink } }: { m: MapCardData }) {
  if (!link) return null;
  return (
    <View style={styles.links}>
      <MapLink title={appleLink ? 'Google Maps' : 'Open in Maps'} link={link} />
      {appleLink ? <MapLink title="Apple Maps" link={appleLink} /> : null}
    </View>
  );
}

const MapLink = ({ title, link }: { title: string; link: string }) => (
  <Button kind="secondary" size="md" icon="open-outline" title={title} onPress={() => openLink(link)} />
);

const styles = StyleSheet.create({
  foot: { gap: space(3) },
  note: type.caption,
  links: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2) },
});
