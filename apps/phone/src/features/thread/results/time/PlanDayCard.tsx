import { fmtTime } from '@ruvo/client/time/time-formats';
import { isText, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';
import { use } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Pill } from '#/design/status/Pill';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { CardPlace, deeds } from '#/features/thread/results/kept-deeds';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { todoOf } from '#/features/time/time-state';
import { useTime } from '#/features/time/time-store';
import { trn } from '#/i18n/lookup';
import { acceptPlan, addedIn, type Block, DISCARDED } from './accept-plan';
import { CardActions } from './CardActions';
import { useCardWork, workFor } from './card-work';
import { isSpan, recordsIn, timeOf } from './time-result';

/** Time that the assistant proposes for the day's todos. */
export function PlanDayCard({ result }: { result: JsonRecord }) {
  const place = use(CardPlace);
  const deed = deeds.use(place);
  const isAdding = useCardWork(place);
  const proposed = recordsIn(result.blocks).filter(isSpan);
  const todoTitles = useTime((state) =>
    proposed.map(({ todoId }) => (isText(todoId) ? todoOf(state, todoId)?.title : undefined)),
  );
  if (deed === DISCARDED) return null;

  const blocks = proposed.map(
    ({ title, start, end, todoId }, index): Block => ({
      title: (isText(title) ? title : todoTitles[index]) ?? textOf('Focus'),
      start,
      end,
      ...(isText(todoId) && { todoId }),
    }),
  );
  const added = addedIn(deed);
  const isDone = !isAdding && blocks.every((_, index) => added.includes(index));
  const unplaced = listOf(result.unplaced).length;
  return (
    <ResultCard icon="calendar-outline" title="Plan for the day">
      {blocks.length > 0 ? (
        <View style={styles.blocks}>
          {blocks.map((block, index) => (
            <BlockLine key={index} block={block} isAdded={!isAdding && added.includes(index)} />
          ))}
        </View>
      ) : null}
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
                onPress={() => void workFor(place, () => acceptPlan(place, blocks))}
              />
            </>
          )}
        </CardActions>
      ) : null}
    </ResultCard>
  );
}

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
