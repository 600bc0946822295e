/*
 * Lists the runs that useRuns gives for an automation, each as a row made by runRow(). A live run
 * gets a Stop button beside its row, and the others are the bare row. The hook also holds the
 * failure, the retry and the id of the run being stopped, so this component keeps no state of its
 * own.
 */
import { runTone } from '@ruvo/client/time/automation-views';
import { fmtDateTime } from '@ruvo/client/time/time-formats';
import { type Automation, type AutomationRun, isLiveRun } from '@ruvo/protocol/time/automations';
import { type Href, router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { FailureBar } from '#/design/status/FailureBar';
import { Pill } from '#/design/status/Pill';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useRuns } from './useRuns';

/** The last runs of an automation. One that goes on can be stopped. */
export function History({ automation }: { automation: Automation }) {
  // stopping is compared with each run's id, so just the button of that run looks busy.
  const { runs, failure, retry, stopping, stop } = useRuns(automation);
  // Without runs there are placeholders until either runs or a failure come. An empty list gets
  // its own sentence. The failure bar doesn't depend on the runs, so it can stand above a list
  // that is already there.
  return (
    <>
      <SectionTitle>Runs</SectionTitle>
      <FailureBar failure={failure} onRetry={retry} />
      {!runs && !failure ? <SkeletonRows n={2} /> : null}
      {runs?.length === 0 ? <Text style={styles.none}>No runs yet.</Text> : null}
      {runs && runs.length > 0 ? (
        <Card style={styles.runs}>
          {runs.map((run) =>
            isLiveRun(run.status) ? (
              <View key={run.id} style={styles.live}>
                <View style={styles.row}>{runRow(run)}</View>
                <Button
                  kind="secondary"
                  size="sm"
                  icon="stop-circle-outline"
                  title="Stop"
                  hint="Stop this run"
                  busy={stopping === run.id}
                  onPress={() => void stop(run)}
                />
              </View>
            ) : (
              runRow(run)
            ),
          )}
        </Card>
      ) : null}
    </>
  );
}

/** A function, so that the card sees the row. */
export function runRow({ id, status, firedAt, scheduledFor, summary, error, sessionId }: AutomationRun) {
  // A run that hasn't fired yet shows the time it is planned for. With neither time the title is
  // 'Queued'.
  const at = firedAt ?? scheduledFor;
  // The error shows only if the summary is null or undefined. An empty summary still wins over it,
  // and the row then has no subtitle.
  const about = summary ?? error;
  // Without a tone for the status there is no pill. Likewise, a run without a sessionId gives a
  // row that can't be pressed.
  const tone = runTone(status);
  return (
    <Row
      key={id}
      title={at ? verbatim(fmtDateTime(Date.parse(at))) : 'Queued'}
      subtitle={about ? verbatim(about) : undefined}
      pill={tone && <Pill {...tone} />}
      onPress={
        sessionId ? () => router.navigate(`/session/${encodeURIComponent(sessionId)}` as Href) : undefined
      }
    />
  );
}

/**
 * The flex of row gives a live run's row the width that its Stop button leaves.
 */
const styles = themed(() =>
  StyleSheet.create({
    none: { ...type.small, paddingHorizontal: space(4) },
    runs: { paddingVertical: 0 },
    live: { flexDirection: 'row', alignItems: 'center', gap: space(3) },
    row: { flex: 1 },
  }),
);
