import { isRestorePlan, restoreConflicts, restoreSteps } from '@ruvo/client/stores/store-changes';
import { apiCode } from '@ruvo/client/stores/store-views';
import type { RestorePlan, ShopifyChange } from '@ruvo/protocol/stores/store-records';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { easeLayout } from '#/design/motion/ease-layout';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { ErrorText } from '#/design/work-kit/ErrorText';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { refreshChanges } from '#/features/stores/stores-state';
import { tr } from '#/i18n/lookup';
import { say } from '#/i18n/say';
import { forAccount } from '#/state/account/for-account';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { useDoing } from '#/state/useDoing';
import { RestorePreview } from './RestorePreview';

interface RestoreProps {
  change: ShopifyChange;
  canRestore: boolean;
  whyNot: string | null;
}

/** Puts a change back in two steps. The first only tells what would happen. */
export function Restore({ change: { id, storeId }, canRestore, whyNot }: RestoreProps) {
  const { doing, error, setError, run } = useDoing<'preview' | 'restore'>();
  const [plan, setPlan] = useState<RestorePlan | null>(null);
  const [done, setDone] = useState<string | null>(null);

  const show = (next: RestorePlan | null) => {
    easeLayout();
    setPlan(next);
  };
  const preview = () =>
    void run(
      'preview',
      async () => {
        const answer = await forAccount(() => ostrel.shopify.restoreChange(id, { dryRun: true }));
        if (!isRestorePlan(answer)) throw new Error(tr("Couldn't prepare the restore."));
        show(answer);
      },
      "Couldn't prepare the restore.",
    );
  /** Only who has seen what else changed may override it. */
  const restore = (force: boolean) =>
    void run(
      'restore',
      async () => {
        try {
          const { message } = await forAccount(() => ostrel.shopify.restoreChange(id, { force }));
          setDone(message || tr('Restored. The restore is in your history.'));
        } catch (failure) {
          if (apiCode(failure).status !== 409) throw failure;
          const why = tr(failureText(failure, 'The store changed since.'));
          throw new Error(`${why} ${tr('Restore anyway only if you are sure.')}`);
        }
        void haptic.success();
        show(null);
        refreshChanges(storeId).catch(() => {});
      },
      "Couldn't restore that change.",
    );

  return (
    <>
      {done ? <ApprovalOutcomeRow kind="approved" label={verbatim(done)} /> : null}
      {plan && !done ? (
        <RestorePreview
          plan={plan}
          steps={restoreSteps(plan, say)}
          conflicts={restoreConflicts(plan)}
          isBusy={doing !== null}
          onRestore={restore}
          onCancel={() => {
            setError(null);
            show(null);
          }}
        />
      ) : null}
      {!plan && !done && canRestore ? (
        <Button
          kind="secondary"
          size="sm"
          title="Restore…"
          busy={doing === 'preview'}
          onPress={preview}
          style={styles.start}
        />
      ) : null}
      {!plan && !done && !canRestore && whyNot ? <Text style={type.small}>{verbatim(whyNot)}</Text> : null}
      <ErrorText>{error}</ErrorText>
    </>
  );
}

const styles = StyleSheet.create({ start: { alignSelf: 'flex-start' } });
