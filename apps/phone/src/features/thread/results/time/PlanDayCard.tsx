/*
 * Shows a proposed plan as a list of blocks that can be accepted together or discarded. The deed
 * kept for the card's place says whether the plan was discarded or which blocks were added, and
 * unsent changes say which are on their way. Blocks that have passed drop out unless they were
 * taken. `acceptAll` passes the rest to `accept`, and the card then redraws from the stored marks
 * rather than from state of its own.
 */
import { fmtTime } from '@ruvo/client/time/time-formats';
import { isText, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { toast } from '#/design/overlays/toast';
import { Pill } from '#/design/status/Pill';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { CardPlace } from '#/features/thread/results/card-place';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { stoodThere } from '#/features/time/events';
import { todos } from '#/features/time/todos';
import { trn } from '#/i18n/lookup';
import { deeds } from '#/state/deeds';
import { accept, DISCARDED, useAccepted } from './accepted';
import { CardActions } from './CardActions';
import { ALL_OVER, dayText, isSpan, recordsIn, type Span, timeOf } from './time-result';
import { useAhead } from './useAhead';

/**
 * One line of the plan, with a title that is ready to show and to save.
 */
interface Block extends Span {
  /** Its place in the whole plan, by which it is marked once it was accepted. */
  index: number;
  title: string;
  todoId?: string;
}

/** Time that the assistant proposes for the day's todos. */
export function PlanDayCard({ result }: { result: JsonRecord }) {
  const place = use(CardPlace);
  const deed = deeds.use(place);
  const { added, sending } = useAccepted(place);
  const isAdding = sending.length > 0;
  const proposed = recordsIn(result.blocks).filter(isSpan);
  const todoTitles = todos.use(() =>
    proposed.map(({ todoId }) => (isText(todoId) ? todos.find(todoId)?.title : undefined)),
  );
  const ahead = useAhead(proposed);
  // Has to stay below the hooks, since React needs the same hooks in the same order on each
  // render.
  if (deed === DISCARDED) return null;

  const all = proposed.map(
    ({ title, start, end, todoId }, index): Block => ({
      index,
      title: (isText(title) ? title : todoTitles[index]) ?? textOf('Focus'),
      start,
      end,
      ...(isText(todoId) && { todoId }),
    }),
  );
  const isTaken = ({ index }: Block) => added.includes(index) || sending.includes(index);
  // `all` holds new objects, so the comparison goes back to the record in `proposed`, which is
  // what `useAhead` was given.
  const blocks = all.filter((block) => isTaken(block) || ahead.some((one) => one === proposed[block.index]));
  // True for an empty list as well, which doesn't show because the actions need at least one
  // block.
  const isDone = blocks.every(({ index }) => added.includes(index));
  const unplaced = listOf(result.unplaced).length;
  // In the evening, it is one for tomorrow.
  const day = all[0] && verbatim(dayText(all[0].start));
  return (
    <ResultCard icon="calendar-outline" title="Plan for the day" subtitle={day}>
      {blocks.length > 0 ? (
        <View style={styles.blocks}>
          {blocks.map((block) => (
            <BlockLine key={block.index} block={block} isAdded={added.includes(block.index)} />
          ))}
        </View>
      ) : null}
      {all.length > 0 && blocks.length === 0 ? <Text style={type.small}>{ALL_OVER}</Text> : null}
      {unplaced > 0 ? (
        <Text style={type.small}>
          {verbatim(trn(unplaced, 'one:{n} todo did not fit today|other:{n} todos did not fit today'))}
        </Text>
      ) : null}
      {blocks.length > 0 ? (
        <CardActions>
          {isDone ? (
            <Pill tone="ok" label="Added to your calendar" />
          ) : (
            <>
              <Button
                kind="secondary"
                size="sm"
                title="Discard"
                disabled={isAdding}
                onPress={() => void deeds.change(place, () => DISCARDED)}
              />
              <Button
                size="sm"
                title="Accept all"
                accessibilityLabel={isAdding ? 'Adding…' : undefined}
                busy={isAdding}
                onPress={() => void acceptAll(place, blocks)}
              />
            </>
          )}
        </CardActions>
      ) : null}
    </ResultCard>
  );
}

/**
 * `index` becomes the mark and is taken out of what is saved. Blocks already added or being sent
 * may be among `blocks`, as `accept` skips them. An empty answer means that nothing new stands in
 * the calendar, so there is neither a toast nor a reload.
 */
async function acceptAll(place: string, blocks: readonly Block[]) {
  const events = await accept(place, new Map(blocks.map(({ index, ...event }) => [index, event])));
  if (events.length === 0) return;
  // The card says of all that they are there.
  const added = events.filter((event) => !stoodThere(event)).length;
  // Events that already stood there aren't counted: three events of which one stood there give "2
  // blocks added", and if all did, no toast appears.
  if (added > 0) toast(verbatim(trn(added, 'one:{n} block added|other:{n} blocks added')));
  // They know now when they are to be done.
  void todos.reload();
}

/**
 * The dashed outline turns into a filled bar once the block is added; one that is still being sent
 * stays dashed.
 */
const BlockLine = ({ block: { title, start }, isAdded }: { block: Block; isAdded: boolean }) => (
  <View style={styles.line}>
    <Text style={styles.time}>{verbatim(fmtTime(timeOf(start)))}</Text>
    <View style={[styles.bar, isAdded && styles.added]}>
      <Text numberOfLines={useMostLines(1)} style={styles.title}>
        {verbatim(title)}
      </Text>
    </View>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    blocks: { gap: space(2) },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
    time: { ...type.small, minWidth: 64, fontVariant: ['tabular-nums'] },
    bar: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 140,
      paddingVertical: space(1.5),
      paddingHorizontal: space(3),
      borderRadius: radius.sm,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderColor: colors.accentStrong,
    },
    added: { borderStyle: 'solid', borderColor: 'transparent', backgroundColor: colors.accentSoft },
    title: { ...type.ui },
  }),
);
