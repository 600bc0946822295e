/*
 * Shows the one report that the store in open-report holds, and lets the person write, send, mail
 * or copy it. The phase decides between the form and the thanks, and also which buttons stand in
 * the footer. The parts read the store for themselves and change it through its functions, so the
 * report isn't passed down as props. Leaving takes two steps: closeReport hides the sheet, and
 * clearReport tidies up when it is gone.
 */
import { Linking, StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { useCopy } from '#/design/buttons/useCopy';
import { Field } from '#/design/fields/Field';
import { CheckMark } from '#/design/icons/CheckMark';
import { Sheet } from '#/design/overlays/Sheet';
import { toast } from '#/design/overlays/toast';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { sentences } from '#/i18n/joined';
import { tr } from '#/i18n/lookup';
import { copyText } from '#/platform/clipboard';
import { useStore } from '#/state/account/account-store';
import { useOnline } from '#/state/connection/online';
import {
  clearReport,
  closeReport,
  currentReport,
  dropScreenshot,
  sendReport,
  useOpenReport,
  writeNote,
} from './open-report';
import { mailtoUrl, NOTE_MAX, reportDisclosure, reportText } from './report';
import { ScreenshotRow } from './ScreenshotRow';

/** Where a person writes what went wrong, and reads what goes out with it. */
export function ReportSheet() {
  // The answer, the picture and the sent phase outlast the closing until onGone, so that title and
  // contents don't change while the sheet is still leaving.
  const { open, phase, answerId } = useOpenReport();
  const isSent = phase === 'sent';
  const title = answerId === null ? 'Report a problem' : 'Report this answer';
  return (
    <Sheet
      open={open}
      onClose={closeReport}
      onGone={clearReport}
      uninvited
      title={isSent ? 'Thanks' : title}
      testID="report"
      footer={isSent ? <Button title="Done" onPress={closeReport} /> : <Ways />}
    >
      {isSent ? <Sent /> : <Form />}
    </Sheet>
  );
}

/**
 * The alert role has screen readers announce the thanks, which take the form's place without a
 * move to another screen.
 */
const Sent = () => (
  <Live role="alert" style={styles.sent}>
    <View style={styles.mark}>
      <CheckMark size={28} />
    </View>
    <Text style={styles.thanks}>We got your report. Thank you for telling us.</Text>
  </Live>
);

function Form() {
  const { note, phase, error, answerId, screenshot } = useOpenReport();
  const isOnline = useOnline();
  const isAnswer = answerId !== null;
  // Worked out at each render from the facts that would be sent, so it follows the connection and
  // the removal of the picture. Only env is used; the id that currentReport may make for this call
  // is dropped.
  const disclosure = reportDisclosure(currentReport().env, isOnline, screenshot !== null);
  return (
    <>
      <Text style={styles.lead}>
        {isAnswer
          ? 'Tell us what was wrong with this answer (optional). We send only which answer it was, not what it said, unless you write it here.'
          : 'What went wrong? What did you expect to happen?'}
      </Text>
      <Field
        value={note}
        onChangeText={writeNote}
        placeholder={isAnswer ? 'Add a note (optional)' : 'Describe the problem'}
        aria-label="Describe the problem"
        multiline
        maxLength={NOTE_MAX}
        editable={phase !== 'sending'}
        autoCapitalize="sentences"
        autoCorrect
        style={styles.note}
      />
      {screenshot ? <ScreenshotRow picture={screenshot} onRemove={dropScreenshot} /> : null}
      <Text style={styles.disclosure}>
        {verbatim(sentences(disclosure, isAnswer && tr('Not the answer itself.')))}
      </Text>
      <Live role="alert">{error ? <Text style={styles.error}>{verbatim(tr(error))}</Text> : null}</Live>
    </>
  );
}

/** The ways in which the report can reach its makers. */
function Ways() {
  const { note, phase, answerId } = useOpenReport();
  const signedIn = useStore((state) => state.signedIn);
  // A problem with the app needs words, and blanks alone don't count. A report on an answer may go
  // without, since the answer's id already says what it is about. The same lack is handed to the
  // send, mail and copy buttons.
  const lack = answerId === null && !note.trim() ? 'Write something first.' : null;
  // Signed in and without a failure, sending is the only way on offer. Mail and copy join it after
  // a failure, and stand alone for somebody who is signed out.
  if (signedIn && phase !== 'failed') {
    // A second try sets the phase to 'sending' again, so this single busy button takes the place
    // of the others until the outcome is known.
    const sending = phase === 'sending';
    return (
      <Button title={sending ? 'Sending…' : 'Send report'} busy={sending} lack={lack} onPress={sendReport} />
    );
  }
  return (
    <View style={styles.ways}>
      {signedIn ? <Button title="Try sending again" lack={lack} onPress={sendReport} /> : null}
      <ByHand isMain={!signedIn} lack={lack} />
    </View>
  );
}

/**
 * How long the button reads 'Copied', in milliseconds.
 */
const COPIED_MS = 1600;

/**
 * Mail is the primary button only when signed out, because no send button stands above it then.
 */
function ByHand({ isMain, lack }: { isMain: boolean; lack: string | null }) {
  const [copied, copy] = useCopy(reportText(currentReport()), COPIED_MS);
  const write = async () => {
    try {
      // The report is read at the press, so the mail holds the note as it stands at that moment.
      // When no app takes the link, openURL rejects and the details go to the clipboard.
      await Linking.openURL(mailtoUrl(currentReport()));
    } catch {
      // Both outcomes are handled in the one call of then, so a copy that fails as well ends in a
      // toast and not in a rejection of write.
      await copyText(reportText(currentReport())).then(
        () => toast('No mail app found. The details were copied instead.'),
        () => toast("Couldn't copy the details.", 'alert-circle'),
      );
    }
  };
  return (
    <View style={styles.byHand}>
      <Button
        title="Email us"
        kind={isMain ? 'primary' : 'secondary'}
        lack={lack}
        onPress={write}
        style={styles.way}
      />
      <Button
        title={copied ? 'Copied' : 'Copy details'}
        icon={copied ? 'checkmark' : undefined}
        kind="secondary"
        lack={lack}
        onPress={copy}
        style={styles.way}
      />
    </View>
  );
}

/**
 * The mark is a circle because its radius, 28, is half of its side, 56; they have to change
 * together.
 */
const styles = themed(() =>
  StyleSheet.create({
    lead: { ...type.body, color: colors.textDim, marginBottom: space(3) },
    note: { minHeight: 120 },
    disclosure: { ...type.small },
    error: { ...type.small, color: colors.dangerText, marginTop: space(3) },
    sent: { alignItems: 'center', gap: space(4), paddingVertical: space(6) },
    mark: {
      width: 56,
      height: 56,
      borderRadius: 28,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.successSoft,
    },
    thanks: { ...type.body, textAlign: 'center' },
    ways: { gap: space(2) },
    byHand: { flexDirection: 'row', gap: space(2) },
    way: { flex: 1 },
  }),
);
