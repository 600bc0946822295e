import { canSend } from '@ruvo/client/files/attach-rules';
import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { haptic } from '#/design/buttons/haptic';
import { useIsCrowded } from '#/design/fields/above-keyboard';
import { keyboard, typesOnScreen } from '#/design/fields/keyboard';
import type { TextInputHandle } from '#/design/fields/TextInput';
import { notice } from '#/design/overlays/dialog';
import { verbatim, type Words } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { useAttachments } from '#/features/chat/attachments/useAttachments';
import { DictationLine } from '#/features/chat/dictation/DictationLine';
import { MicButton } from '#/features/chat/dictation/MicButton';
import { useDictation } from '#/features/chat/dictation/useDictation';
import { useSteady } from '#/features/chat/useSteady';
import { dt } from '#/i18n/dictation-texts';
import { draftText, sendDraft, useDraftCheck, writeDraft } from '#/state/outbox/drafts';
import type { StoredFile } from '#/state/outbox/outbox-rules';
import type { ScanSuggestion } from '#/state/scan-draft';
import { AttachmentRow } from './AttachmentRow';
import { type AttachOption, AttachSheet } from './AttachSheet';
import { ComposerBox } from './ComposerBox';
import { FileCount } from './FileCount';
import { MessageField } from './MessageField';
import { addText } from './proposal';
import { ScanSuggestions } from './ScanSuggestions';
import { SendButton } from './SendButton';
import { ThinkLonger } from './ThinkLonger';
import { useHandedOver } from './useHandedOver';
import { useProposals } from './useProposals';
import { useStopHold } from './useStopHold';

export interface ComposerHandle {
  focus: () => void;
  /** Adds a text that nobody has written. It may ask for files to go with it, and goes again when there are none. */
  propose: (text: string, wantsFiles?: boolean) => void;
}

interface ComposerProps {
  /** What is put into it names the chat so. */
  chat: string;
  /** Where the phone keeps what is written: the chat's own draft, or that of a sent message that is edited. */
  draftKey?: string;
  isEditing?: boolean;
  /** Settles once the message is stored. */
  onSend: (text: string, files: StoredFile[]) => Promise<unknown>;
  onStop: () => void;
  /** A reply runs. */
  streaming?: boolean;
  /** It is about to end. */
  stopping?: boolean;
  /** It answers somebody who has spoken where the last button stands now, and may go on. */
  isSpokenTo?: boolean;
  placeholder?: Words;
  autoFocus?: boolean;
  /** Stands in the place of the choice to think longer. */
  left?: ReactNode;
  /** Stands above everything else. */
  accessory?: ReactNode;
  /** More that can be added to a message. */
  extras?: AttachOption[];
  onFocusChange?: (focused: boolean) => void;
  /** Somebody speaks into it, or chooses files: what it is for may not be seen yet. */
  onUse?: () => void;
  /** It keeps its height when nobody writes. */
  isSteady?: boolean;
  ref?: Ref<ComposerHandle>;
}

const isWritten = (text: string) => text.trim() !== '';

/** Where messages are written. At rest it is one line, and it grows with what is in it. */
export function Composer({
  chat,
  draftKey = chat,
  isEditing = false,
  onSend,
  onStop,
  streaming = false,
  stopping = false,
  isSpokenTo = false,
  placeholder = 'Ask Ruvo anything',
  autoFocus = false,
  left = <ThinkLonger />,
  accessory,
  extras = [],
  onFocusChange,
  onUse,
  isSteady = false,
  ref,
}: ComposerProps) {
  const field = useRef<TextInputHandle>(null);
  const files = useAttachments(draftKey);
  const hasText = useDraftCheck(draftKey, isWritten);
  const proposals = useProposals(draftKey);
  const [scanned, setScanned] = useState<{ draftKey: string; suggestions: ScanSuggestion[] }>();
  const suggestions = scanned?.draftKey === draftKey ? scanned.suggestions : [];
  const [attaching, setAttaching] = useState(false);
  /** The last proposal makes no sense without files. */
  const wantsFiles = useRef(false);
  const dictation = useDictation(
    () => draftText(draftKey),
    (text) => writeDraft(draftKey, text),
  );
  const isUsed = attaching || dictation.mode !== 'idle';
  useEffect(() => {
    if (isUsed) onUse?.();
  }, [isUsed, onUse]);
  const { held, hold } = useStopHold(isSpokenTo);
  const [hasTyped, setTyped] = useState(false);
  // Who has written something wants to send that.
  const stops = streaming && !hasText && !held;
  const hasFiles = files.items.length > 0;
  const isCrowded = useIsCrowded();

  const add = (text: string) => text && writeDraft(draftKey, addText(draftText(draftKey), text));
  useHandedOver(chat, isEditing, {
    onPrefill({ text, files: given, suggestion }) {
      if (suggestion) proposals.propose(text);
      else add(text);
      files.addUploaded(given);
    },
    onScan(scan) {
      if (scan.text) proposals.propose(scan.text);
      files.add(scan.files);
      setScanned({ draftKey, suggestions: scan.suggestions });
    },
  });
  useImperativeHandle(ref, () => ({
    focus: () => field.current?.focus(),
    propose(text, withFiles = false) {
      proposals.propose(text);
      wantsFiles.current = withFiles;
      if (withFiles) setAttaching(true);
      else field.current?.focus();
    },
  }));

  // After an edit the chat's own draft comes back under the finger: the second press of a hurried one doesn't mean that.
  const isUnread = held && !hasTyped;
  const isTranscribing = dictation.mode === 'importing';
  const canGo = canSend(hasText ? 'text' : '', files.items) && !isUnread && !isTranscribing;
  const send = () => {
    // The last words are still to come, and may turn all of it round.
    if (dictation.listening) return dictation.finish();
    if (streaming && hasFiles)
      return void notice('Files can be sent once Ruvo is done. Send just the text now, or wait.');
    haptic.send();
    const text = draftText(draftKey);
    const taken = files.take();
    void sendDraft(draftKey, () => onSend(text, taken));
    setScanned(undefined);
    hold();
    setTyped(false);
    // There the answer will come. Everybody else can write on.
    if (typesOnScreen()) keyboard.dismiss();
    else field.current?.focus();
  };

  const sendByKey = useSteady(() => canGo && !stops && send());
  const noteTyping = useSteady(() => setTyped(true));

  const memo: AttachOption = {
    id: 'memo',
    icon: 'mic-outline',
    label: verbatim(dt('attachMemo')),
    description: verbatim(dt(dictation.onDevice ? 'attachMemoDesc' : 'attachMemoDescAway')),
    onPress: dictation.importMemo,
  };
  return (
    <View style={styles.composer}>
      {accessory}
      {suggestions.length > 0 ? (
        <ScanSuggestions suggestions={suggestions} draftKey={draftKey} onPropose={proposals.propose} />
      ) : null}
      {/* Below the box, it would push the microphone away from under the finger that holds it. */}
      <DictationLine dictation={dictation} />
      <ComposerBox
        mayRest={!hasText && !hasFiles && !isSteady}
        focusedAtFirst={autoFocus}
        onFocusChange={onFocusChange}
        attaching={attaching}
        onAttach={() => setAttaching(true)}
        files={isCrowded ? null : <AttachmentRow {...files} />}
        field={(isAmid) => (
          <MessageField
            ref={field}
            draftKey={draftKey}
            placeholder={
              streaming ? (isAmid ? 'Add something…' : 'Add something while Ruvo works…') : placeholder
            }
            autoFocus={autoFocus}
            onType={noteTyping}
            onSend={sendByKey}
          />
        )}
        options={
          <>
            {hasFiles && isCrowded ? <FileCount items={files.items} /> : null}
            {left}
          </>
        }
      >
        {dictation.supported ? <MicButton dictation={dictation} /> : null}
        <SendButton
          stops={stops}
          waits={streaming}
          disabled={stops ? stopping : !canGo}
          onPress={stops ? onStop : send}
          onHold={isSpokenTo ? dictation.showTheWay : undefined}
        />
      </ComposerBox>
      <AttachSheet
        open={attaching}
        draftKey={draftKey}
        more={dictation.memoSupported ? [memo, ...extras] : extras}
        onClose={() => setAttaching(false)}
        onDone={(hasFile) => {
          if (wantsFiles.current && !hasFile && !hasFiles) proposals.withdraw();
          wantsFiles.current = false;
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ composer: { gap: space(2) } });
