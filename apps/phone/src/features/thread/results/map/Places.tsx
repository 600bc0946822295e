/*
 * Lists places under a map, each as a card line with its number, its name, whether it is open, and
 * a small line with hours and distance. The same facts are also joined into one spoken label for
 * the line, so a change to what is shown should be made in both.
 */
import type { MapPlace } from '@ruvo/client/results/map';
import { StyleSheet, View } from 'react-native';
import { RoundMark } from '#/design/icons/RoundMark';
import { Pill } from '#/design/status/Pill';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { CardLine } from '#/features/thread/results/CardLine';
import { joined } from '#/i18n/joined';
import { kilometres } from './map-words';

/**
 * The number n serves as the key, so it has to be unique within the list.
 */
export const Places = ({ places }: { places: MapPlace[] }) => (
  <View>
    {places.map((place) => (
      <Place key={place.n} place={place} />
    ))}
  </View>
);

function Place({ place }: { place: MapPlace }) {
  const { n, name, open_now, hours_today, distance_km, link } = place;
  // The distance is compared with undefined because 0 is a real distance and should still be told.
  const about = joined(hours_today, distance_km !== undefined && kilometres(distance_km));
  // There are three cases: true and false each give a pill, and undefined gives none. A plain
  // truth test would call a place closed when its hours are unknown.
  const opening = open_now === undefined ? null : openingText(open_now);
  return (
    <CardLine
      mark={<RoundMark label={String(n)}>{n}</RoundMark>}
      link={link}
      label={speak(n, verbatim(name), opening, verbatim(about))}
    >
      <View style={styles.head}>
        <Text numberOfLines={useMostLines(1)} style={styles.name}>
          {verbatim(name)}
        </Text>
        {opening ? <Pill label={opening} tone={open_now ? 'ok' : 'dim'} /> : null}
      </View>
      {about ? <Text style={type.small}>{verbatim(about)}</Text> : null}
    </CardLine>
  );
}

const openingText = (isOpen: boolean) => (isOpen ? 'Open¦now' : 'Closed¦now');

const styles = themed(() =>
  StyleSheet.create({
    head: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    name: { ...type.ui, flexShrink: 1, minWidth: 0, fontWeight: weight.medium },
  }),
);
