import type { Automation } from '@ruvo/protocol/time/automations';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { confirm } from '#/design/overlays/dialog';
import { toast } from '#/design/overlays/toast';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { colors, space } from '#/design/theme';
import { deleteAutomation, patchAutomation } from '#/features/time/automation-edits';
import { errorText } from '#/features/time/error-text';
import { accountSignal } from '#/state/account/account-signal';
import { answered } from '#/state/connection/answered';
import { isNetworkError } from '#/state/connection/online';
import { ostrel } from '#/state/connection/ostrel';
import { dropEdits, editsOf } from './form-edits';

interface ActionsProps {
  automation: Automation;
  onGone: () => void;
}

/** What can be done with an automation at once. */
export function Actions({ automation, onGone }: ActionsProps) {
  const { id, state, runCount, lastRunAt } = automation;
  const [isStarting, setStarting] = useState(false);

  /** Only the answer may have been lost. */
  async function hasRun(error: unknown) {
    if (!isNetworkError(error)) return false;
    const now = await answered(() => ostrel.time.automation(id)).catch(() => automation);
    return now.lastRunAt !== lastRunAt;
  }

  async function run() {
    const account = accountSignal();
    setStarting(true);
    const error = await answered(() => ostrel.time.runAutomation(id)).then(
      () => null,
      async (error: unknown) => ((await hasRun(error)) ? null : error),
    );
    if (account.aborted) return;
    setStarting(false);
    if (error) toast(errorText(error), 'alert-circle');
    else toast('Running now');
  }

  async function remove() {
    const account = accountSignal();
    const isSure = await confirm({
      title: 'Delete this automation?',
      message: runCount > 0 ? 'Its run history goes too.' : undefined,
      action: 'Delete',
      destructive: true,
    });
    if (!isSure || account.aborted) return;
    dropEdits(id, editsOf(id));
    void deleteAutomation(automation);
    onGone();
  }

  const isActive = state === 'active';
  return (
    <>
      <SectionTitle>Actions</SectionTitle>
      <View style={styles.cards}>
        <Card>
          <Row
            icon="play-outline"
            title="Run now"
            onPress={isStarting ? undefined : () => void run()}
            right={isStarting ? <Spinner color={colors.textDim} /> : undefined}
          />
          {isActive || state === 'paused' ? (
            <Row
              icon={isActive ? 'pause-outline' : 'play-forward-outline'}
              title={isActive ? 'Pause' : 'Resume'}
              onPress={() => void patchAutomation(automation, { state: isActive ? 'paused' : 'active' })}
            />
          ) : null}
        </Card>
        <Card>
          <Row icon="trash-outline" title="Delete" danger onPress={() => void remove()} />
        </Card>
      </View>
    </>
  );
}

const styles = StyleSheet.create({ cards: { gap: space(3) } });
