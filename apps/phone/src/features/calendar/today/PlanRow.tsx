/*
 * Offers to plan the day and, once there are proposals, shows them in place of the button. The
 * blocks come from the shared store of suggested times, picked out by plannedBlocks, while the
 * busy state comes from the today state. Planning, accepting and discarding happen in plan-day;
 * this part only starts them and redraws when the stores change.
 */
import { fmtTimeRange } from '@ruvo/client/time/time-formats';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Card } from '#/design/surfaces/Card';
import { speak } from '#/design/text/speak';
import { spokenAs } from '#/design/text/spoken-as';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { type SuggestedTime, useSuggestedTimes } from '#/features/calendar/suggested-times';
import { acceptPlan, blocksText, discardPlan, planDay, plannedBlocks } from './plan-day';
import { useTodayState } from './today-state';

/** Has the day planned, and shows what came of it. */
export function PlanRow() {
  // Both hooks run before the early return below, as React needs them in the same order each time.
  const blocks = useSuggestedTimes(plannedBlocks);
  const isPlanning = useTodayState((state) => state.isPlanning);
  // Blocks win over the button, so a new plan can't be started from here until these are gone.
  if (blocks.length > 0) return <PlannedBlocks blocks={blocks} />;
  return (
    <Button
      kind="secondary"
      size="sm"
      icon="sparkles-outline"
      title="Plan my day"
      busy={isPlanning}
      onPress={() => void planDay()}
      style={styles.button}
    />
  );
}

/**
 * The two buttons don't pass on the blocks drawn here: discardPlan and acceptPlan work on the plan
 * as a whole. The card goes away once the store holds no planned blocks.
 */
const PlannedBlocks = ({ blocks }: { blocks: readonly SuggestedTime[] }) => (
  <Card style={styles.plan}>
    <View style={styles.head}>
      <Text style={styles.count}>{verbatim(blocksText(blocks.length))}</Text>
      <View style={styles.buttons}>
        <Button kind="ghost" size="sm" title="Discard" onPress={discardPlan} />
        <Button size="sm" title="Accept all" onPress={() => void acceptPlan()} />
      </View>
    </View>
    {blocks.map((block) => (
      <PlannedBlock key={block.id} {...block} />
    ))}
  </Card>
);

function PlannedBlock({ title, start, end }: SuggestedTime) {
  // The store keeps start and end as text, and the formatter takes milliseconds. The same result
  // is shown and spoken.
  const time = verbatim(fmtTimeRange(Date.parse(start), Date.parse(end)));
  return (
    <View {...spokenAs(speak(time, verbatim(title)))} style={styles.block}>
      <Text style={styles.time}>{time}</Text>
      <Text numberOfLines={useMostLines(1)} style={styles.title}>
        {verbatim(title)}
      </Text>
    </View>
  );
}

/**
 * A title asks for a width of 120 beside its time. Where less is left, the wrapping block moves it
 * to the next line, and it grows to fill the space.
 */
const styles = themed(() =>
  StyleSheet.create({
    button: { alignSelf: 'flex-start' },
    plan: { gap: space(2) },
    head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
    count: { ...type.ui, flexGrow: 1, flexShrink: 1, fontWeight: weight.medium },
    buttons: { flexDirection: 'row', alignItems: 'center', gap: space(1) },
    block: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
    time: { ...type.small, fontVariant: ['tabular-nums'] },
    title: { ...type.small, flexGrow: 1, flexShrink: 1, flexBasis: 120, color: colors.text },
  }),
);
