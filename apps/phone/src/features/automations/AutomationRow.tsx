/*
 * Draws one automation as a card: a large part that opens it, and beside it a toggle that pauses
 * or resumes it and a button that shows or hides it on the calendar. The row sets no state of its
 * own: what it shows follows from the automation it is given, and changes go out through
 * switchAutomation and showAutomation. Before a switch it tells its caller, which can then hold
 * the row in its place.
 */
import { runTone } from '@ruvo/client/time/automation-views';
import type { Automation } from '@ruvo/protocol/time/automations';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { Toggle } from '#/design/fields/Toggle';
import { type IconName, isIconName } from '#/design/icons/Icon';
import { IconTile } from '#/design/icons/IconTile';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { showAutomation, switchAutomation } from '#/features/time/automations';
import { useWaitText } from '#/features/time/useWaitText';
import { whenText } from '#/features/time/when-text';
import { joined } from '#/i18n/joined';
import { nextRunText } from './next-run-text';

interface AutomationRowProps {
  automation: Automation;
  onOpen: () => void;
  /** It is about to be paused, or to go on. */
  onSwitch: () => void;
}

/**
 * A stored icon counts only if isIconName knows it. An unknown name, like none at all, falls back
 * on the kind: an alarm for a reminder, sparkles for anything else.
 */
function iconOf({ icon, kind }: Automation): IconName {
  if (icon && isIconName(icon)) return icon;
  return kind === 'reminder' ? 'alarm-outline' : 'sparkles-outline';
}

/** An automation, to be paused or hidden without opening it. */
export const AutomationRow = memo(({ automation, onOpen, onSwitch }: AutomationRowProps) => {
  const { name, kind, state, action, showOnCalendar, lastStatus } = automation;
  const when = whenText(automation);
  const next = nextRunText(automation);
  const waits = useWaitText(automation);
  // An error state outranks the last run, so the pill says Error whatever lastStatus holds.
  // Otherwise runTone decides, and where it gives nothing, both the pill and its word in the
  // spoken label fall away.
  const tone = state === 'error' ? ({ label: 'Error', tone: 'bad' } as const) : runTone(lastStatus);
  // It may have been of the other kind before.
  const task = kind === 'reminder' ? action.text : action.prompt;
  // The toggle and the eye button stand beside the Press rather than in it, so using them doesn't
  // also open the automation. A row in any state but active or paused has no toggle and keeps the
  // eye button.
  return (
    <Card style={styles.card}>
      <Press
        scale={0.99}
        accessibilityLabel={speak(
          verbatim(name),
          verbatim(when),
          next ? verbatim(next) : null,
          waits,
          tone?.label,
        )}
        value={task && verbatim(task)}
        onPress={onOpen}
        style={styles.main}
      >
        <View style={styles.head}>
          <IconTile icon={iconOf(automation)} />
          <RowTexts title={verbatim(name)} subtitle={verbatim(joined(when, task))} lines={2} />
        </View>
        <View style={styles.foot}>
          {next ? <Text style={type.small}>{verbatim(next)}</Text> : null}
          {waits ? <Text style={type.small}>{waits}</Text> : null}
          {tone ? <Pill {...tone} /> : null}
        </View>
      </Press>
      <View style={styles.side}>
        {state === 'active' || state === 'paused' ? (
          <Toggle
            label="Active"
            hint={verbatim(name)}
            value={state === 'active'}
            onValueChange={(on) => {
              // This comes before the switch, so the list has noted the earlier state by the time
              // the row changes. The other way round, a render in between could take the row out
              // from under the finger.
              onSwitch();
              switchAutomation(automation, on);
            }}
          />
        ) : null}
        <IconButton
          icon={showOnCalendar ? 'eye-outline' : 'eye-off-outline'}
          label={showOnCalendar ? 'Hide from calendar' : 'Show on calendar'}
          hint={verbatim(name)}
          size={32}
          color={showOnCalendar ? colors.textDim : colors.placeholder}
          onPress={() => showAutomation(automation, !showOnCalendar)}
        />
      </View>
    </Card>
  );
});

/**
 * The foot keeps a height of 22 even when it has no text and no pill.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: space(3) },
  main: { flex: 1, gap: space(3), borderRadius: radius.sm },
  head: { flexDirection: 'row', gap: space(3) },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space(2),
    minHeight: 22,
    // Under the texts, past the icon.
    marginStart: 32 + space(3),
  },
  side: { alignItems: 'flex-end', justifyContent: 'space-between', gap: space(3) },
});
