/*
 * Takes one change through its restore: a dry run yields a plan, the plan is shown with its
 * conflicts, and a confirmation sends the real request. Conflicts the user has seen are the
 * licence to force it, so they are compared with a fresh dry run before a forced restore, and a
 * refusal for conflict leads back to a new preview. The outcome ends up in the row, or in a toast
 * if the user has left meanwhile.
 */
import { isRestorePlan, restoreConflicts, restoreSteps } from '@ruvo/client/stores/store-changes';
import { apiCode } from '@ruvo/client/stores/store-views';
import type { RestorePlan, ShopifyChange } from '@ruvo/protocol/stores/store-records';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { easeLayout } from '#/design/motion/ease-layout';
import { toast } from '#/design/overlays/toast';
import { ErrorText } from '#/design/text/ErrorText';
import { speak } from '#/design/text/speak';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { asShown } from '#/features/approvals/as-shown';
import { tellFailure } from '#/features/shared/do-or-tell';
import { useIsHere } from '#/features/shared/useIsHere';
import { restoreChange } from '#/features/stores/store-actions';
import { sentences } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { accountSignal } from '#/state/account/account-signal';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import { useDoing } from '#/state/useDoing';
import { RestorePreview } from './RestorePreview';

interface RestoreProps {
  change: ShopifyChange;
  canRestore: boolean;
  whyNot: string | null;
  /** From the first press until it is put back, or not, its row must stay where it is. */
  onHold: (isHeld: boolean) => void;
}

/** Puts a change back in two steps. The first only tells what would happen. */
export function Restore({ change, canRestore, whyNot, onHold }: RestoreProps) {
  const { doing, error, setError, run } = useDoing<'preview' | 'restore'>();
  const [plan, setPlan] = useState<RestorePlan | null>(null);
  const [done, setDone] = useState<string | null>(null);
  const conflicts = plan ? restoreConflicts(plan) : [];
  /** Who has left hears elsewhere what came of it. */
  const isHere = useIsHere();

  // Held from the press on "Restore…" through the shown plan to the end of the request. Cancelling
  // clears the plan and releases the row, as does success by setting done; a plan alone no longer
  // holds once canRestore is false.
  const isHeld = done === null && (doing !== null || (canRestore && plan !== null));
  const hold = useEffectEvent(onHold);
  // The cleanup releases the row when isHeld turns false and also on unmount, so no hold outlives
  // this component. The effect event lets a new onHold arrive without releasing and holding again.
  useEffect(() => {
    if (!isHeld) return;
    hold(true);
    return () => hold(false);
  }, [isHeld]);

  const show = (next: RestorePlan | null) => {
    easeLayout();
    setPlan(next);
  };
  async function look(): Promise<RestorePlan> {
    // With dryRun the service only describes the restore; an answer that is not a plan is treated
    // as a failure.
    const answer = await ostrel.shopify.restoreChange(change.id, { dryRun: true });
    if (!isRestorePlan(answer)) throw new Error("Couldn't prepare the restore.");
    return asShown(answer);
  }
  const preview = () => void run('preview', async () => show(await look()), "Couldn't prepare the restore.");

  async function putBack(tell: Tell) {
    const isForced = conflicts.length > 0;
    // Only who has seen what else changed may override it, and that may have become more meanwhile.
    const latest = isForced ? await look() : plan;
    // The conflicts are compared as joined text, order included. If "price" was shown and the
    // fresh look says "price,title", the new plan is shown and nothing is sent. Without conflicts,
    // latest is the shown plan itself and passes.
    if (latest && restoreConflicts(latest).join() !== conflicts.join()) {
      show(latest);
      throw new Error('The store changed since.');
    }
    // lookAgain always throws, so the lines below run only after a success.
    const message = await restoreChange(change, isForced, tell).catch(lookAgain);
    const outcome = message || tr('Restored. The restore is in your history.');
    void haptic.success();
    if (!isHere.current) return toast(verbatim(outcome));
    setDone(outcome);
    show(null);
  }

  /** What has changed since is in a new preview, and so is the way to restore it anyway. */
  async function lookAgain(failure: unknown): Promise<never> {
    // Only a 409 calls for a new look; other failures pass on untouched.
    if (apiCode(failure).status !== 409) throw failure;
    const latest = await look().catch(() => null);
    if (latest) show(latest);
    const why = tr(failureText(failure, 'The store changed since.'));
    // The hint to restore anyway needs a user who is still here and a new plan with conflicts,
    // because only then is that button on screen.
    const canForce = isHere.current && latest !== null && restoreConflicts(latest).length > 0;
    throw new Error(canForce ? sentences(why, tr('Restore anyway only if you are sure.')) : why);
  }

  function restore() {
    // Read before the request starts, so that a late failure is reported against the account that
    // asked for it.
    const account = accountSignal();
    void run('restore', putBack, (failure) => {
      const why = failureText(failure, "Couldn't restore that change.");
      if (!isHere.current) tellFailure("Couldn't restore that change.", failure, account, why);
      return why;
    });
  }

  // Comes before the canRestore check, since a change just put back may no longer be restorable
  // and its outcome would give way to whyNot.
  if (done) return <ApprovalOutcomeRow kind="approved" label={verbatim(done)} />;
  // Somebody else may have put it back meanwhile.
  if (!canRestore && !doing) return whyNot ? <Text style={type.small}>{verbatim(whyNot)}</Text> : null;
  return (
    <>
      {plan ? (
        <RestorePreview
          plan={plan}
          steps={restoreSteps(plan, say)}
          conflicts={conflicts}
          isBusy={doing !== null}
          onRestore={restore}
          onCancel={() => {
            setError(null);
            show(null);
          }}
        />
      ) : (
        <Button
          kind="secondary"
          size="sm"
          title="Restore…"
          accessibilityLabel={speak('Restore…', verbatim(change.title))}
          busy={doing === 'preview'}
          onPress={preview}
          style={styles.start}
        />
      )}
      <ErrorText>{error}</ErrorText>
    </>
  );
}

const styles = StyleSheet.create({ start: { alignSelf: 'flex-start' } });
