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
import { makeSure } from '#/features/shared/make-sure';
import { deleteAutomation, switchAutomation } from '#/features/time/automations';
import { tellFailure } from '#/features/time/tell-failure';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';

interface ActionsProps {
  automation: Automation;
  onGone: () => void;
}

/** What can be done with an automation at once. */
export function Actions({ automation, onGone }: ActionsProps) {
  const { id, state, runCount, lastRunAt } = automation;
  const [isStarting, setStarting] = useState(false);

  async function run() {
    setStarting(true);
    const send = () => ostrel.time.runAutomation(id).then(() => true);
    const hasRun = async () => (await ostrel.time.automation(id)).lastRunAt !== lastRunAt || undefined;
    const isRunning = await makeSure(send, hasRun).catch(tellFailure);
    setStarting(false);
    if (isRunning) toast('Running now');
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
    deleteAutomation(automation);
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
              onPress={() => switchAutomation(automation, !isActive)}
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
