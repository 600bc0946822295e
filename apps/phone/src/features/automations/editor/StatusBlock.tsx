/*
 * Sums up a saved automation at the top of its editor: when it runs, its state, how the last run
 * went, what comes next and any error. Everything is derived from the automation on each render,
 * and parts with nothing to say are left out.
 */
import { runTone } from '@ruvo/client/time/automation-views';
import type { Automation } from '@ruvo/protocol/time/automations';
import { StyleSheet, View } from 'react-native';
import { Pill, type Tone } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { useMostLines } from '#/design/text/useMostLines';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { nextRunText } from '#/features/automations/next-run-text';
import { useWaitText } from '#/features/time/useWaitText';
import { whenText } from '#/features/time/when-text';

/**
 * Keyed by plain strings, so any state can be looked up, and one that isn't listed gives undefined
 * instead of a type error.
 */
const STATES = new Map<string, { label: string; tone: Tone }>([
  ['active', { label: 'Active', tone: 'ok' }],
  ['paused', { label: 'Paused', tone: 'dim' }],
  ['done', { label: 'Finished', tone: 'dim' }],
  ['error', { label: 'Error', tone: 'bad' }],
]);
/**
 * Stands in for a state missing from STATES. It says 'Error' as well, but in the dim tone and not
 * in the bad one.
 */
const UNKNOWN = { label: 'Error', tone: 'dim' } as const;

/** How an automation is doing. */
export function StatusBlock({ automation }: { automation: Automation }) {
  const { state, lastStatus, lastSummary, error } = automation;
  // Tells of the last run, while the pill before it tells of the automation. So an active one can
  // carry a second pill about a run that failed.
  const last = runTone(lastStatus);
  const next = nextRunText(automation);
  const waits = useWaitText(automation);
  // Limits the summary only. The error below it is shown in full.
  const summaryLines = useMostLines(4);
  // Live stays in place while the waiting text comes and goes, and just what is inside it changes.
  return (
    <Card style={styles.card}>
      <Text style={type.body}>{verbatim(whenText(automation))}</Text>
      <View style={styles.line}>
        <Pill {...(STATES.get(state) ?? UNKNOWN)} />
        {last ? <Pill {...last} /> : null}
        {next ? <Text style={type.small}>{verbatim(next)}</Text> : null}
        <Live>{waits ? <Text style={type.small}>{waits}</Text> : null}</Live>
      </View>
      {lastSummary ? (
        <Text numberOfLines={summaryLines} style={type.small}>
          {verbatim(lastSummary)}
        </Text>
      ) : null}
      {error ? <Text style={styles.error}>{verbatim(error)}</Text> : null}
    </Card>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
    error: { ...type.small, color: colors.dangerText },
  }),
);
