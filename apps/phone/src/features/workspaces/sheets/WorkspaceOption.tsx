/*
 * Draws one pressable row for a workspace: its emoji, its name with the number of its chats, and a
 * check mark when it is selected. It holds no state, so the caller decides what is selected and
 * what a press does. Name and count are prepared once and serve both the shown texts and the
 * spoken label.
 */
import type { Workspace } from '@ruvo/client/account/workspace-types';
import { StyleSheet, View } from 'react-native';
import { Press } from '#/design/buttons/Press';
import { CheckMark } from '#/design/icons/CheckMark';
import { RowTexts } from '#/design/surfaces/RowTexts';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space } from '#/design/theme';
import { EmojiTile } from '#/features/workspaces/EmojiTile';
import { wsEmoji } from '#/features/workspaces/state/workspace-lists';
import { trn } from '#/i18n/lookup';

interface WorkspaceOptionProps {
  workspace: Workspace;
  selected: boolean;
  onPress: () => void;
}

export function WorkspaceOption({ workspace, selected, onPress }: WorkspaceOptionProps) {
  const name = verbatim(workspace.name);
  const chats = verbatim(trn(workspace.sessionCount, 'one:{n} chat|other:{n} chats'));
  return (
    <Press
      scale={0.99}
      selected={selected}
      accessibilityLabel={speak(name, chats)}
      onPress={onPress}
      style={styles.option}
    >
      <EmojiTile emoji={wsEmoji(workspace)} />
      <RowTexts title={name} subtitle={chats} lines={1} />
      <View style={styles.check}>{selected ? <CheckMark size={18} color={colors.text} /> : null}</View>
    </Press>
  );
}

/**
 * The check's box keeps its width, equal to the icon's size, even when empty, so the texts don't
 * shift as the selection changes. At the end, the padding makes up for the negative margin.
 */
const styles = StyleSheet.create({
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    // Its texts are in line with those of a sheet's other options.
    gap: space(2),
    minHeight: height.row,
    paddingVertical: space(2),
    paddingStart: space(2),
    paddingEnd: space(3),
    marginHorizontal: -space(3),
    borderRadius: radius.md,
  },
  check: { width: 18 },
});
