/*
 * Offers to run, pause, resume or delete a saved automation from within its editor. Running goes
 * through start(), which first has isSaved() settle any unsaved changes, then asks the server for
 * the run and makes sure of it. Both running and deleting can put a question first, and both take
 * the account signal before it, so that an answer given after that signal has aborted does
 * nothing. The run state blocks the first row from the press until some seconds after the start.
 */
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
import { useSeen } from '#/features/approvals/useSeen';
import { makeSure } from '#/features/shared/make-sure';
import { deleteAutomation, switchAutomation } from '#/features/time/automations';
import { tellFailure } from '#/features/time/tell-failure';
import { useWaitText } from '#/features/time/useWaitText';
import { clock } from '#/platform/clock';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';

interface ActionsProps {
  automation: Automation;
  /** Something in its form isn't saved yet. */
  isChanged: boolean;
  /** Gives whether it was saved. */
  onSave: () => Promise<boolean>;
  /**
   * Called right after the deletion is asked for. The editor drops its form there and closes.
   */
  onGone: () => void;
}

/** So soon nobody wants it to run once more. */
const AGAIN_MS = 5000;

/** What can be done with an automation at once. */
export function Actions({ automation, isChanged, onSave, onGone }: ActionsProps) {
  // lastRunAt is the time as this render knows it. start() compares the server's against it.
  const { id, state, runCount, lastRunAt } = automation;
  const waits = useWaitText(automation);
  const press = useSeen(state);
  // Goes from null to 'starting' to 'started' and back to null. The row has no onPress unless it
  // is null, so a second press can't ask for a second run. The spinner shows during 'starting'
  // only.
  const [run, setRun] = useState<'starting' | 'started' | null>(null);

  /** What runs is what the server has, and not what stands on the screen. */
  async function isSaved() {
    // With nothing unsaved there is no question, and the server already has what would run.
    if (!isChanged) return true;
    const account = accountSignal();
    const isSure = await confirm({
      title: 'Save your changes first?',
      message: 'Ruvo runs it as it was last saved.',
      action: 'Save and run',
    });
    // The order counts: onSave is called only after a yes, and only if the account's signal hasn't
    // aborted while the question was open.
    return isSure && !account.aborted && (await onSave());
  }

  async function start() {
    setRun('starting');
    // A no, or a save that didn't work, frees the row again without a run.
    if (!(await isSaved())) return setRun(null);
    const send = () => ostrel.time.runAutomation(id).then(() => true);
    // A lastRunAt on the server that differs from the one shown here counts as a sign that the run
    // took place. Equal times give undefined and not false.
    const hasRun = async () => (await ostrel.time.automation(id)).lastRunAt !== lastRunAt || undefined;
    const isRunning = await makeSure(send, hasRun).catch(tellFailure);
    // After a failure the row can be pressed again at once, without the wait below.
    if (!isRunning) return setRun(null);
    setRun('started');
    toast('Running now');
    clock.after(AGAIN_MS, () => setRun(null));
  }

  async function remove() {
    const account = accountSignal();
    const isSure = await confirm({
      title: 'Delete this automation?',
      message: runCount > 0 ? 'Its run history goes too.' : undefined,
      action: 'Delete',
      destructive: true,
    });
    // Checked after the answer, since the account can change while the question is open.
    if (!isSure || account.aborted) return;
    // Its end isn't awaited, so the editor closes at once.
    deleteAutomation(automation);
    onGone();
  }

  // Picks between Pause and Resume, and the press asks for the opposite. In states other than
  // active and paused, such as 'done', the row isn't there at all.
  const isActive = state === 'active';
  return (
    <>
      <SectionTitle>Actions</SectionTitle>
      <View style={styles.cards}>
        <Card>
          <Row
            icon="play-outline"
            title="Run now"
            onPress={run ? undefined : () => void start()}
            right={run === 'starting' ? <Spinner color={colors.textDim} /> : undefined}
          />
          {isActive || state === 'paused' ? (
            <Row
              icon={isActive ? 'pause-outline' : 'play-forward-outline'}
              title={isActive ? 'Pause' : 'Resume'}
              subtitle={waits ?? undefined}
              onPress={() => press(() => switchAutomation(automation, !isActive))}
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
