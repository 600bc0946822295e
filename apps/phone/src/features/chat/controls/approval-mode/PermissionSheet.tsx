/*
 * Lets somebody choose how much is asked in this chat, or return to the account's default. Modes
 * draws the state and passes a choice up; PermissionSheet gives it to onChat and shows an error
 * when that answers false. The choice isn't kept here, so the selected mode changes only when the
 * caller passes a new state. Whether sessionMode is set decides the heading, the button beside it
 * and one line of the explanation.
 */
import type { ApprovalModeState } from '@ruvo/client/chats/chat-runs';
import {
  FLOORS_NOTE,
  REVIEW_MODES,
  type ReviewMode,
  reviewModeInfo,
} from '@ruvo/protocol/safety/review-modes';
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { IconButton } from '#/design/buttons/IconButton';
import { useComing } from '#/design/buttons/second-press';
import { Segmented } from '#/design/fields/Segmented';
import { fade } from '#/design/motion/entrances';
import { MenuNote } from '#/design/overlays/menu-texts';
import { Sheet } from '#/design/overlays/Sheet';
import { toast } from '#/design/overlays/toast';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { MODE_ICON, MODE_LINE, modeName } from '#/features/approvals/mode-words';
import { useSteady } from '#/features/chat/useSteady';
import { tr, trf } from '#/i18n/lookup';

interface PermissionSheetProps {
  open: boolean;
  onClose: () => void;
  /**
   * While it is null, a note takes the place of the choices.
   */
  state: ApprovalModeState | null;
  /** Gives the chat a mode of its own, or with null the account's. False when that fails. */
  onChat: (mode: ReviewMode | null) => Promise<boolean>;
}

export function PermissionSheet({ open, onClose, state, onChat }: PermissionSheetProps) {
  // This outlives the opened sheet, so it is cleared on closing and before each new choice.
  // Otherwise an old error would greet whoever opens the sheet next.
  const [failed, setFailed] = useState(false);
  // The answer may come after the sheet was closed, where an error inside it would go unseen. Then
  // a toast tells it.
  const explain = useSteady(() => {
    haptic.warn();
    if (open) setFailed(true);
    else toast(FAILED, 'alert-circle');
  });
  // Null goes the same way as a mode. The old error is cleared before the wait, so a new attempt
  // doesn't run beneath the message of the last one.
  const choose = async (mode: ReviewMode | null) => {
    setFailed(false);
    if (!(await onChat(mode))) explain();
  };
  const close = () => {
    setFailed(false);
    onClose();
  };
  // Closes before it navigates, so that the sheet isn't still open when somebody comes back from
  // the settings.
  const changeDefault = () => {
    close();
    router.navigate('/settings/approvals');
  };
  return (
    <Sheet open={open} onClose={close} title="Approvals" testID="approval-mode">
      {state ? (
        <Modes state={state} onChoose={choose} onChangeDefault={changeDefault} />
      ) : (
        <MenuNote>Approvals load when Ruvo is awake.</MenuNote>
      )}
      <Live>{failed ? <Text style={styles.error}>{FAILED}</Text> : null}</Live>
    </Sheet>
  );
}

/**
 * This and OPTIONS may stand below the component: it is read only when something renders or fails,
 * and by then the module has loaded.
 */
const FAILED = "Couldn't do that. Try again.";

const OPTIONS = REVIEW_MODES.map(({ value }) => ({
  value,
  label: modeName(value),
  icon: MODE_ICON[value],
  tone: value === 'auto' ? ('warn' as const) : undefined,
}));

interface ModesProps {
  state: ApprovalModeState;
  /**
   * Null asks for the account's default.
   */
  onChoose: (mode: ReviewMode | null) => void;
  onChangeDefault: () => void;
}

/**
 * When sessionMode is set, a press on the selected mode is ignored. When the default is "smart"
 * and sessionMode is null, a press on the same segment calls onChoose('smart'), which asks for a
 * mode of the chat's own.
 */
function Modes({ state, onChoose, onChangeDefault }: ModesProps) {
  const { sessionMode } = state;
  // The segments, the line below them and the key of its fade all use the value that
  // reviewModeInfo returns, not the state's own string. A new key mounts the line anew, which is
  // what makes it fade in.
  const { value: mode, description } = reviewModeInfo(state.effective);
  // Kept while the mode changes, so an open explanation moves on to the next mode's description
  // without another press.
  const [explained, setExplained] = useState(false);
  // "Change default" leaves the chat, and comes where "Use default" was pressed.
  useComing(!sessionMode);
  return (
    <View style={styles.modes}>
      <View style={styles.row}>
        <Text role="heading" aria-level={3} style={styles.source}>
          {sessionMode ? 'This chat' : 'Your default'}
        </Text>
        {sessionMode ? (
          <Button kind="ghost" size="sm" title="Use default" onPress={() => onChoose(null)} />
        ) : (
          <Button kind="ghost" size="sm" title="Change default" onPress={onChangeDefault} />
        )}
      </View>
      <Segmented
        repeats
        label="Approvals in this chat"
        value={mode}
        options={OPTIONS}
        // The default's own mode can be chosen, too: then the chat keeps it when the default changes.
        onChange={(chosen) => (chosen === mode && sessionMode) || onChoose(chosen)}
      />
      <View style={styles.row}>
        <Live style={styles.line}>
          <Animated.View key={mode} entering={fade()}>
            <Text style={type.small}>{MODE_LINE[mode]}</Text>
          </Animated.View>
        </Live>
        <IconButton
          icon="information-circle-outline"
          label="More"
          active={explained}
          onPress={() => setExplained(!explained)}
        />
      </View>
      {explained ? (
        <Animated.View entering={fade()} style={styles.note}>
          <Text style={type.small}>{description}</Text>
          {sessionMode ? (
            <Text style={type.small}>
              {verbatim(trf('Only this chat. Your default is {mode}.', { mode: tr(modeName(state.mode)) }))}
            </Text>
          ) : null}
          <Text style={type.small}>{FLOORS_NOTE}</Text>
        </Animated.View>
      ) : null}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    modes: { gap: space(2) },
    row: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
    source: { ...type.heading, flex: 1 },
    line: { flex: 1 },
    error: { ...type.small, color: colors.dangerText },
    note: { gap: space(2), padding: space(4), borderRadius: radius.md, backgroundColor: colors.hover },
  }),
);
