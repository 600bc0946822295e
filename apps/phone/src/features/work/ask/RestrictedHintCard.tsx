/*
 * Tells of a relevant document that its reader can't open and lets them ask its owner for access.
 * The card moves from a button to a form with a reason and then to a note that the request went
 * out. The open form and its draft are plain state, but the sent mark is kept with the screen, so
 * a request already made isn't offered again when the card is rebuilt. Sending goes through run,
 * which supplies the busy state and the error text.
 */
import { REASON_MAX } from '@ruvo/protocol/organization/spaces';
import type { RestrictedHint } from '@ruvo/protocol/organization/work-records';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { Field } from '#/design/fields/Field';
import { useKeptState } from '#/design/kept-with-screen';
import { ErrorText } from '#/design/text/ErrorText';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { ApprovalOutcomeRow } from '#/features/approvals/ApprovalOutcomeRow';
import { work } from '#/features/work/work-store';
import { tr, trf } from '#/i18n/lookup';
import { cannotTell, sure } from '#/state/connection/sure';
import { useDoing } from '#/state/useDoing';

/**
 * The question serves only to draft the reason and to stand in for an empty one.
 */
interface RestrictedHintCardProps {
  hint: RestrictedHint;
  question: string;
}

/** A document that its reader may ask for. */
export function RestrictedHintCard({ hint, question }: RestrictedHintCardProps) {
  const { documentId, ownerName } = hint;
  // A long question would leave the reason no room.
  const about = clipText(question, REASON_MAX - 100);
  // Covers an owner's name that is missing or empty. When there is one, the subtitle uses just its
  // first word: "Ann Lee" becomes "Ann".
  const owner = ownerName || tr('the owner');
  const [isOpen, setOpen] = useState(false);
  // The draft is built once, on mount. Cancel only closes the form, so edited words are still
  // there when it opens again.
  const [reason, setReason] = useState(() => trf('To answer: "{question}"', { question: about }));
  // The document's id is part of the name, so several cards on one screen each keep their own
  // mark.
  const [isSent, setSent] = useKeptState(`asked for ${documentId}`, false);
  const { doing, error, run } = useDoing<'send'>();
  const busy = doing !== null;

  const send = () =>
    run('send', async () => {
      // A reason of nothing but spaces is replaced by the clipped question, so the owner still
      // learns what it is about. cannotTell stands where decide gives a look, as nothing here can
      // check whether the request arrived.
      await sure(() => work.requestAccess(documentId, reason.trim() || about), cannotTell);
      void haptic.success();
      // Set last, so a failed request leaves the form open with its reason and the error below.
      setSent(true);
    });

  // Exactly one of three bodies shows: the outcome once sent, otherwise the form when open,
  // otherwise the button.
  return (
    <Card style={styles.card}>
      <CardHead
        icon="lock-closed-outline"
        title={
          ownerName
            ? verbatim(trf('A relevant document owned by {owner}', { owner: ownerName }))
            : 'A relevant document'
        }
        subtitle={verbatim(
          trf(
            "You can't open it, so Ruvo didn't use it. Ask {name} for access and you'll get a note when they decide.",
            { name: ownerName?.split(' ', 1)[0] || owner },
          ),
        )}
        lines={4}
      />
      {isSent ? (
        <ApprovalOutcomeRow kind="approved" label={verbatim(trf('Request sent to {owner}', { owner }))} />
      ) : null}
      {!isSent && isOpen ? (
        <>
          <Field
            aria-label="Reason"
            placeholder="Why do you need it?"
            multiline
            autoCapitalize="sentences"
            maxLength={REASON_MAX}
            editable={!busy}
            value={reason}
            onChangeText={setReason}
          />
          <View style={styles.buttons}>
            <Button kind="ghost" size="sm" title="Cancel" disabled={busy} onPress={() => setOpen(false)} />
            <Button size="sm" title="Send request" busy={busy} onPress={() => void send()} />
          </View>
        </>
      ) : null}
      {!isSent && !isOpen ? (
        <Button
          kind="secondary"
          size="sm"
          title="Request access"
          onPress={() => setOpen(true)}
          style={styles.start}
        />
      ) : null}
      <ErrorText>{error}</ErrorText>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space(3) },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: space(2) },
  start: { alignSelf: 'flex-start' },
});
