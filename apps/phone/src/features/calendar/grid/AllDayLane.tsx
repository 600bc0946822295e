/*
 * Draws the events that last whole days as bars in a scrolling strip. The rows and columns come
 * ready from `lanes`; here they only become positions, with the column width and scale of `grid`.
 * Pressing a bar gives its event to `onOpen`.
 */
import type { LaneRow } from '@ruvo/client/time/day-layout';
import type { PlacedEvent } from '@ruvo/client/time/lay-out-events';
import type { CalendarEvent } from '@ruvo/protocol/time/calendar';
import { StyleSheet } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { ScrollView } from '#/design/surfaces/scrolling';
import { verbatim } from '#/design/text/verbatim';
import { borderW, colors } from '#/design/theme';
import { themed } from '#/design/themed';
import { whenOf } from '#/features/calendar/event/when-of';
import { tr } from '#/i18n/lookup';
import { type Grid, xOf } from './grid-drags';
import { WholeWords } from './WholeWords';

/**
 * The height of a row at a scale of 1, with the gap of 3 between two bars in it.
 */
const ROW_PX = 22;

interface AllDayLaneProps {
  /**
   * `startCol` and `endCol` both belong to the bar, so columns 1 to 3 make it three columns wide,
   * less 1 at either side.
   */
  lanes: readonly LaneRow<PlacedEvent>[];
  grid: Grid;
  onOpen: (event: CalendarEvent) => void;
}

/** What lasts for whole days. */
export function AllDayLane({ lanes, grid, onOpen }: AllDayLaneProps) {
  // Besides hiding the strip, this keeps an empty list from `Math.max` below, which would return
  // -Infinity.
  if (lanes.length === 0) return null;
  // Rows count from 0. With a highest row of 1 at scale 1, the content is 2 * 22 + 6 = 50 high,
  // and the last bar ends at 44.
  const rows = Math.max(...lanes.map(({ row }) => row)) + 1;
  const rowHeight = ROW_PX * grid.scale;
  return (
    <ScrollView style={styles.lane} contentContainerStyle={{ height: rows * rowHeight + 6 }}>
      {lanes.map(({ item: { id, event, start, end }, startCol, endCol, row }) => (
        <Press
          key={id}
          scale={0.98}
          value={verbatim(whenOf({ start, end, allDay: event.allDay }))}
          onPress={() => onOpen(event)}
          style={[
            styles.item,
            {
              top: 3 + row * rowHeight,
              height: rowHeight - 3,
              start: xOf(startCol, grid) + 1,
              width: (endCol - startCol + 1) * grid.colW - 2,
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
      justifyContent: 'center',
      paddingHorizontal: 6,
      borderRadius: 5,
      backgroundColor: colors.accentSoft,
    },
    title: { fontSize: 11 },
  }),
);
