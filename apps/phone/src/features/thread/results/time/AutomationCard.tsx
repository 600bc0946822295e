/*
 * Shows one automation from the live store, and falls back to the brief from the tool step for the
 * name, the schedule and the last status when the row isn't there. From the card's record, the
 * undo state and the row it works out whether the automation is gone, which greys out nothing by
 * itself but takes away the switch, the next runs and most buttons. Undoing reloads the store, and
 * the card then follows the new row.
 */
import { runTone } from '@ruvo/client/time/automation-views';
import type { TimeCard } from '@ruvo/client/time/time-cards';
import { fmtDateTime } from '@ruvo/client/time/time-formats';
import type { ToolStep } from '@ruvo/client/transcript/turns';
import { isText, type JsonRecord, listOf } from '@ruvo/protocol/values/json-record';
import { type Href, router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Toggle } from '#/design/fields/Toggle';
import { Pill } from '#/design/status/Pill';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { ResultCard } from '#/features/thread/results/ResultCard';
import { automations, showAutomation, switchAutomation } from '#/features/time/automations';
import { useWaitText } from '#/features/time/useWaitText';
import { whenText } from '#/features/time/when-text';
import { joined } from '#/i18n/joined';
import { trf } from '#/i18n/lookup';
import { CardActions } from './CardActions';
import { comingRuns } from './coming-runs';
import { UndoChip, useIsUndone } from './UndoChip';
import { automationLoss } from './undo-loss';

interface AutomationCardProps {
  card: TimeCard;
  /** The automation as it was then. */
  brief: JsonRecord;
  /**
   * Comes unchecked; entries that aren't texts are dropped before they are parsed as dates.
   */
  nextRuns: unknown;
  step: ToolStep;
}

/** One automation, as it is now. */
export function AutomationCard({ card, brief, nextRuns, step }: AutomationCardProps) {
  const id = isText(card.id) ? card.id : undefined;
  const automation = automations.useRow(id);
  const waits = useWaitText(automation);
  const isUndone = useIsUndone();
  // A deletion counts as gone until it is undone. Any other change counts as gone only when it has
  // been undone and the row is missing too, as after taking back a creation; undoing an edit
  // leaves the row, and the card stays in use.
  const isGone = card.deleted === true ? !isUndone : isUndone && !automation;
  // No row although there should be one, so the store is asked again. The effect depends on this
  // boolean alone: a reload that finds nothing doesn't change it and so doesn't start another.
  const isMissing = !automation && !isGone;
  useEffect(() => {
    if (isMissing) void automations.reload();
  }, [isMissing]);

  const when = automation ? whenText(automation) : isText(brief.when) ? brief.when : '';
  const told = listOf(nextRuns).filter(isText).map(Date.parse);
  const next = joined(...comingRuns(automation, told).map((time) => fmtDateTime(time)));
  // A row whose status is null also falls back to the brief, not just a missing row.
  const last = automation?.lastStatus ?? (isText(brief.lastStatus) ? brief.lastStatus : null);
  const tone = runTone(last);
  // Only these two states map onto a switch with on and off. In any other state the card shows
  // none.
  const canSwitch = automation && !isGone && (automation.state === 'active' || automation.state === 'paused');
  return (
    <ResultCard
      icon="time-outline"
      iconColor={isGone ? undefined : (automation?.color ?? undefined)}
      title={verbatim(automation?.name ?? (isText(brief.name) ? brief.name : textOf('Automation')))}
      isGone={isGone}
      subtitle={when ? verbatim(joined(when, !isGone && waits && textOf(waits))) : undefined}
      right={
        canSwitch ? (
          <Toggle
            label="Active"
            value={automation.state === 'active'}
            onValueChange={(on) => switchAutomation(automation, on)}
          />
        ) : undefined
      }
    >
      {(next && !isGone) || tone ? (
        <View style={styles.facts}>
          {next && !isGone ? (
            <Text style={type.small}>{verbatim(trf('Next: {items}', { items: next }))}</Text>
          ) : null}
          {tone ? <Pill {...tone} /> : null}
        </View>
      ) : null}
      <CardActions>
        {isText(card.changeId) && !isUndone ? (
          <UndoChip
            changeId={card.changeId}
            after={automations.reload}
            // To take back a deletion destroys nothing.
            findLoss={async () => (id && card.deleted !== true ? automationLoss(id, step) : null)}
          />
        ) : null}
        {automation && !isGone ? (
          <Button
            kind="ghost"
            size="sm"
            title={automation.showOnCalendar ? 'Hide from calendar' : 'Show on calendar'}
            onPress={() => showAutomation(automation, !automation.showOnCalendar)}
          />
        ) : null}
        {id && !isGone ? (
          <Button
            kind="secondary"
            size="sm"
            title="Open"
            onPress={() => router.navigate(`/automations/${encodeURIComponent(id)}` as Href)}
          />
        ) : null}
      </CardActions>
    </ResultCard>
  );
}

const styles = StyleSheet.create({ facts: { gap: 8 } });
