/*
 * Lists the pending proposals of a memory review, lets somebody choose among them, and sends the
 * choice to the server. The choice is a map from proposal id to the words that were on screen, so
 * a proposal whose words change stops counting as chosen. Opening the sheet may start a review;
 * while one runs or none is known, a spinner stands in for the list. Applying and swapping both
 * run inside act, which holds the busy mark, and first call check, which asks the server for the
 * latest state and throws when a chosen proposal no longer matches.
 */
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

/** A suggestion by its id, with what is seen of it. */
const seen = ({ id, kind, facts, text }: ReviewProposal): [id: string, words: string] => [
  id,
  JSON.stringify([kind, facts.map((fact) => fact.text), text]),
];

interface ReviewSheetProps {
  open: boolean;
  onClose: () => void;
  review: MemoryReview;
  /**
   * Called after each attempt to apply, a failed one too, and before onClose.
   */
  onApplied: () => void;
}

/** What the review suggests, and the way to choose from it. */
export function ReviewSheet({ open, onClose, review, onApplied }: ReviewSheetProps) {
  const { status } = review;
  const current = status?.review ?? null;
  // Proposals with another status stay in the review but are not shown here. Before a status has
  // arrived this is an empty list.
  const pending = current?.proposals.filter((proposal) => proposal.status === 'pending') ?? [];
  /** As they were seen when they were chosen: another device may turn one round. */
  const [selected, setSelected] = useState<ReadonlyMap<string, string>>(new Map());
  // The id of the review whose ticks have been preset, so that this happens once for each new
  // review.
  const [prepared, setPrepared] = useState<string | null>(null);
  /** "apply", "later", or the proposal that is swapped. */
  const [doing, setDoing] = useState<string | null>(null);
  const [notStarted, setNotStarted] = useState(false);

  // Setting state while rendering makes React render again before anything is drawn, so the list
  // never appears without its preset ticks. Storing the id first makes the condition false the
  // next time, which prevents an endless loop. Only merges that come from rules start out ticked;
  // opening the same review again keeps whatever was ticked by hand.
  if (open && current && current.id !== prepared) {
    setPrepared(current.id);
    const repeated = pending.filter(({ kind, source }) => kind === 'merge' && source === 'rules');
    setSelected(new Map(repeated.map(seen)));
  }

  // Clearing the flag first brings the spinner back in place of the failure text when there is no
  // review yet. Calling this during a start is harmless, since review.start hands out the promise
  // that is already under way.
  function start() {
    setNotStarted(false);
    review.start().catch(() => setNotStarted(true));
  }
  // An effect event reads the latest status without being a dependency, so this runs when the
  // sheet opens and not at each status change. A review that has been gone through, with a last
  // run and nothing pending, counts as done: the tidy message is shown instead of starting
  // another.
  const opened = useEffectEvent(() => {
    setNotStarted(false);
    const isDone = current !== null && Boolean(status?.last_run);
    if (status && !status.running && pending.length === 0 && !isDone) start();
  });
  useEffect(() => {
    if (open) opened();
  }, [open]);

  // A tick counts only while the words are the same. If a proposal was ticked and another device
  // then swaps it, its id is still in selected but it drops out of chosen.
  const chosen = pending.filter((proposal) => {
    const [id, words] = seen(proposal);
    return selected.get(id) === words;
  });
  const isRunning = status?.running === true;
  // The failure text gives way as soon as a review runs or proposals turn up, whoever started it.
  // Failed and waits are never both true.
  const failed = notStarted && !isRunning && pending.length === 0;
  const waits = isRunning || (!current && !failed);

  function toggle(proposal: ReviewProposal) {
    const next = new Map(selected);
    // This asks chosen and not selected: a proposal with an outdated tick looks unticked, so a
    // press must store its new words rather than delete the entry.
    if (chosen.includes(proposal)) next.delete(proposal.id);
    else next.set(...seen(proposal));
    setSelected(next);
  }

  async function act(name: string, change: () => Promise<unknown>): Promise<boolean> {
    // One name at a time: while it is set, the other buttons and rows are disabled, and it tells
    // which of them shows that it is busy.
    setDoing(name);
    const worked = await attempt(change, FAILED);
    setDoing(null);
    return worked;
  }

  /** Nothing is done to what isn't any more as somebody has seen it. */
  async function check(asSeen: Iterable<[id: string, words: string]>) {
    // Without a latest review the map is empty, and every proposal that was passed in counts as
    // changed.
    const { review: latest } = await review.look();
    const now = new Map(latest?.proposals.map(seen));
    const changed = new Set([...asSeen].flatMap(([id, words]) => (now.get(id) === words ? [] : id)));
    if (changed.size === 0) return;
    // Only the changed ones lose their tick. The error then leaves the change inside act before
    // anything is sent.
    setSelected((all) => new Map([...all].filter(([id]) => !changed.has(id))));
    throw new Error('This suggestion has changed. Check it again.');
  }

  async function apply() {
    // What is not ticked is dismissed, not left for later: with a, b and c pending and only a
    // ticked, a is approved and b and c are dismissed.
    const approved = new Set(ids(chosen));
    const dismissed = ids(pending).filter((id) => !approved.has(id));
    let skipped = 0;
    const worked = await act('apply', async () => {
      // This passes selected and not chosen, so a tick that has already gone stale on screen also
      // stops the apply instead of being dismissed silently.
      await check(selected);
      const { review: after } = await review.apply([...approved], dismissed);
      // The server can accept the whole request and still mark single proposals as failed. With 5
      // approved and 2 of them failed, the notice says 3 applied and 2 skipped.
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

  const swap = (proposal: ReviewProposal) =>
    act(proposal.id, async () => {
      await check([seen(proposal)]);
      const swapped = await review.swap(proposal);
      // A swap changes the words, which would untick the proposal, so a ticked one is stored again
      // with its new words. The updater form builds on the newest map, not the one from the render
      // that was pressed.
      if (swapped && chosen.includes(proposal)) setSelected((all) => new Map([...all, seen(swapped)]));
    });

  const later = async () => {
    if (await act('later', review.snooze)) onClose();
  };

  // While something is being done, onClose evaluates to its name and goes no further, so the sheet
  // can't be closed halfway through a change.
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
                    onPress={() => press(() => void later())}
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
                selected={chosen.includes(proposal)}
                onToggle={() => toggle(proposal)}
                swapping={doing === proposal.id}
                disabled={doing !== null}
                onSwap={() => void swap(proposal)}
              />
            </View>
          ))}
          {pending.length === 0 ? <Tidy next={dateWords(status?.next_due, 'date')} /> : null}
        </>
      )}
    </Sheet>
  );
}

/**
 * An empty date leaves out the promise of a next review.
 */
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
