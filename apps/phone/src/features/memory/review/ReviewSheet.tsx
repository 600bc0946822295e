import type { ReviewProposal } from '@ruvo/protocol/memory/memory-records';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { notice } from '#/design/overlays/dialog';
import { Sheet } from '#/design/overlays/Sheet';
import { Spinner } from '#/design/status/Spinner';
import { Separator } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { AnswerRow } from '#/features/approvals/AnswerRow';
import { attempt } from '#/features/memory/change';
import { dateWords } from '#/features/memory/date-words';
import { trf } from '#/i18n/lookup';
import { ProposalRow } from './ProposalRow';
import { GOES_ON, NOT_STARTED } from './ReviewOffer';
import type { MemoryReview } from './useMemoryReview';

const FAILED = "Couldn't do that. Try again.";

const ids = (proposals: readonly ReviewProposal[]) => proposals.map(({ id }) => id);

interface ReviewSheetProps {
  open: boolean;
  onClose: () => void;
  review: MemoryReview;
  onApplied: () => void;
}

/** What the review suggests, and the way to choose from it. */
export function ReviewSheet({ open, onClose, review, onApplied }: ReviewSheetProps) {
  const { status } = review;
  const current = status?.review ?? null;
  const pending = current?.proposals.filter((proposal) => proposal.status === 'pending') ?? [];
  const [selected, setSelected] = useState<ReadonlySet<string>>(new Set());
  const [prepared, setPrepared] = useState<string | null>(null);
  /** "apply", "later", or the proposal that is swapped. */
  const [doing, setDoing] = useState<string | null>(null);
  const [notStarted, setNotStarted] = useState(false);

  if (open && current && current.id !== prepared) {
    setPrepared(current.id);
    setSelected(new Set(ids(pending.filter(({ kind, source }) => kind === 'merge' && source === 'rules'))));
  }

  function start() {
    setNotStarted(false);
    review.start().catch(() => setNotStarted(true));
  }
  const opened = useEffectEvent(() => {
    setNotStarted(false);
    const isDone = current !== null && Boolean(status?.last_run);
    if (status && !status.running && pending.length === 0 && !isDone) start();
  });
  useEffect(() => {
    if (open) opened();
  }, [open]);

  const chosen = pending.filter(({ id }) => selected.has(id));
  const isRunning = status?.running === true;
  const failed = notStarted && !isRunning && pending.length === 0;
  const waits = isRunning || (!current && !failed);

  function toggle(id: string) {
    const next = new Set(selected);
    if (!next.delete(id)) next.add(id);
    setSelected(next);
  }

  async function act(name: string, change: () => Promise<unknown>): Promise<boolean> {
    setDoing(name);
    const worked = await attempt(change, FAILED);
    setDoing(null);
    return worked;
  }

  async function apply() {
    const approved = new Set(ids(chosen));
    const dismissed = ids(pending).filter((id) => !approved.has(id));
    let skipped = 0;
    const worked = await act('apply', async () => {
      const { review: after } = await review.apply([...approved], dismissed);
      skipped =
        after?.proposals.filter(({ id, status }) => approved.has(id) && status === 'failed').length ?? 0;
    });
    // Even if it failed: perhaps only the answer got lost.
    onApplied();
    if (!worked) return;
    if (skipped > 0) {
      const count = approved.size - skipped;
      void notice(
        verbatim(
          trf('Applied {count}. Skipped {failed}: they changed since the review.', {
            count,
            failed: skipped,
          }),
        ),
      );
    }
    onClose();
  }

  const later = async () => {
    if (await act('later', review.snooze)) onClose();
  };

  return (
    <Sheet
      open={open}
      onClose={() => doing ?? onClose()}
      title="Memory review"
      footer={
        pending.length > 0 && !waits ? (
          <View style={styles.footer}>
            <View style={styles.note}>
              <Icon name="archive-outline" size={14} color={colors.textDim} />
              <Text style={[type.caption, styles.text]}>
                Anything removed goes to the Archive, where you can restore it.
              </Text>
            </View>
            <AnswerRow style={styles.buttons}>
              {(press) => (
                <>
                  <Button
                    kind="secondary"
                    title="Not now"
                    disabled={doing !== null}
                    onPress={() => void later()}
                    style={styles.button}
                  />
                  <Button
                    title={verbatim(trf('Apply ({count})', { count: chosen.length }))}
                    busy={doing === 'apply'}
                    disabled={doing !== null || chosen.length === 0}
                    onPress={() => press(() => void apply())}
                    style={styles.button}
                  />
                </>
              )}
            </AnswerRow>
          </View>
        ) : undefined
      }
    >
      <Text style={type.small}>Ruvo suggests changes. Nothing changes until you apply them.</Text>
      <Live>
        {failed ? (
          <View style={styles.state}>
            <Text style={type.body}>{NOT_STARTED}</Text>
            <Button kind="secondary" title="Try again" onPress={start} />
          </View>
        ) : null}
        {waits ? (
          <View style={styles.state}>
            <Spinner size={22} color={colors.textDim} />
            <Text style={type.body}>
              {verbatim(trf('Ruvo is reading {count} facts…', { count: status?.facts ?? 0 }))}
            </Text>
            <Text style={[type.small, styles.centered]}>{GOES_ON}</Text>
          </View>
        ) : null}
      </Live>
      {failed || waits ? null : (
        <>
          {pending.map((proposal, index) => (
            <View key={proposal.id}>
              {index > 0 ? <Separator indented={false} /> : null}
              <ProposalRow
                proposal={proposal}
                selected={selected.has(proposal.id)}
                onToggle={() => toggle(proposal.id)}
                swapping={doing === proposal.id}
                disabled={doing !== null}
                onSwap={() => void act(proposal.id, () => review.swap(proposal.id))}
              />
            </View>
          ))}
          {pending.length === 0 ? <Tidy next={dateWords(status?.next_due, 'date')} /> : null}
        </>
      )}
    </Sheet>
  );
}

const Tidy = ({ next }: { next: string }) => (
  <Empty
    icon="checkmark-circle-outline"
    title="Your memory looks tidy"
    body={
      next
        ? verbatim(trf('Nothing to change. Ruvo will offer the next review around {date}.', { date: next }))
        : 'Nothing to change right now.'
    }
  />
);

const styles = StyleSheet.create({
  state: { alignItems: 'center', gap: space(3), paddingVertical: space(10) },
  centered: { textAlign: 'center' },
  footer: { gap: space(3) },
  note: { flexDirection: 'row', alignItems: 'center', gap: space(1.5) },
  text: { flex: 1 },
  buttons: { flexWrap: 'nowrap', gap: space(3) },
  button: { flex: 1 },
});
