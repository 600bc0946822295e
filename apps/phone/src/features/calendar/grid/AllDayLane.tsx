import type { LaneRow } from '@ruvo/client/time/day-layout';
import type { PlacedEvent } from '@ruvo/client/time/lay-out-events';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { ScrollView } from '#/design/surfaces/scrolling';
import { borderW, colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { tr } from '#/i18n/lookup';
import { GUTTER } from './grid-drags';
import { WholeWords } from './WholeWords';

const ROW_PX = 22;

interface AllDayLaneProps {
  lanes: readonly LaneRow<PlacedEvent>[];
  colW: number;
  onOpen: (event: CalendarEvent) => void;
}

/** What lasts for whole days. */
export function AllDayLane({ lanes, colW, onOpen }: AllDayLaneProps) {
  if (lanes.length === 0) return null;
  const rows = Math.max(...lanes.map(({ row }) => row)) + 1;
  return (
    <ScrollView style={styles.lane} contentContainerStyle={{ height: rows * ROW_PX + 6 }}>
      {lanes.map(({ item: { id, event }, startCol, endCol, row }) => (
        <Press
          key={id}
          scale={0.98}
          onPress={() => onOpen(event)}
          style={[
            styles.item,
            {
              top: 3 + row * ROW_PX,
              start: GUTTER + startCol * colW + 1,
              width: (endCol - startCol + 1) * colW - 2,
            },
          ]}
        >
          <WholeWords text={event.title || tr('(no title)')} style={styles.title} />
        </Press>
      ))}
    </ScrollView>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    // However much there is, the hours keep their place.
    lane: { flexGrow: 0, maxHeight: '40%', borderBottomWidth: borderW, borderColor: colors.hairline },
    item: {
      position: 'absolute',
      height: 19,
      justifyContent: 'center',
      paddingHorizontal: 6,
      borderRadius: 5,
      backgroundColor: colors.accentSoft,
    },
    title: { fontSize: 11 },
  }),
);
