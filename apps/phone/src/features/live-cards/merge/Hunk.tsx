/*
 * Shows one conflict of a diff between the lines around it, in one of three states: open with both
 * sides, settled with the resulting lines, or being edited. The state follows from the pick in the
 * card's values, the kept text of the editor and two local flags. The buttons and the editor's
 * save all end in settle, which writes the pick back to the card, and the next render draws the
 * result.
 */
import type { DiffHunk, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { HunkPick } from '@ruvo/protocol/live-cards/card-values';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Direction } from '#/design/text/direction';
import { borderW, colors, radius, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { useCard, useInputs } from '#/features/live-cards/card/card-scope';
import { WayBox } from '#/features/rich-text/Way';
import { lt } from '#/i18n/live-texts';
import { Choices } from './Choices';
import { HunkEditor } from './HunkEditor';
import { hunkPick, withHunk } from './hunk-picks';
import { useKeptText } from './kept-texts';
import { AroundLines, MergeLines } from './MergeLines';
import { OriginLabel } from './OriginLabel';
import { editedLines, editSeed, resolvedLines } from './resolved-lines';
import { SettledBar } from './SettledBar';

interface HunkProps {
  n: NodeOf<'diff'>;
  hunk: DiffHunk;
  /** Counted from 1. */
  number: number;
  /** Whose sides they are. */
  labels: Record<'ours' | 'theirs', string>;
  way: Direction;
}

/**
 * Fixes the order in which the sides are drawn, and serves as origin, as key of the labels and as
 * pick for resolvedLines.
 */
const SIDES = ['ours', 'theirs'] as const;

/** One conflict: both sides and what can be done with them, or what came of it. */
export function Hunk({ n, hunk, number, labels, way }: HunkProps) {
  const { spec, setValue, locked } = useCard();
  const { values, edits } = useInputs();
  // Undefined means that no editor is open, while an empty string is still a text being edited.
  // The text is kept per node and hunk, so conflicts don't share one.
  const [text, keepText] = useKeptText(n.id, hunk.id);
  // Brings the choices back for a settled conflict. The old pick stays in the card's values until
  // settle replaces it.
  const [changing, setChanging] = useState(false);
  // Turns true at the first press on edit and stays so. It gives the editor focus only when
  // someone asked for it here, not when a kept text opens it.
  const [asked, setAsked] = useState(false);
  // Null as long as nobody has settled this conflict.
  const pick = hunkPick(values, n.id, hunk);
  const isSettled = pick !== null && !changing;
  // An open editor is taken from nobody. Once the merge is over, none opens by itself.
  const isEditing = text !== undefined && (asked || !(spec.done || n.resolved));
  // A merge that is already resolved offers no changes, even on a card that isn't locked.
  const editable = !locked && !n.resolved;

  // Clearing the flag and the text is part of settling: a flag left on would keep showing the
  // choices, and a text left behind would keep the editor open.
  const settle = (next: HunkPick) => {
    // The new pick is merged into the edits, not into the values that the shown pick is read from.
    // Only this node's entry of the result is stored, since setValue takes one input at a time.
    setValue(n.id, withHunk(edits, n.id, hunk.id, next).get(n.id));
    setChanging(false);
    keepText(undefined);
  };
  // The editor starts from the current pick, or from null for an open conflict. The pick itself
  // isn't touched, so cancelling only drops the text and leaves what was settled before.
  const edit = () => {
    setAsked(true);
    keepText(editSeed(hunk, pick));
  };
  return (
    <View style={styles.hunk}>
      <AroundLines lines={hunk.before} way={way} />
      {isEditing ? (
        <HunkEditor
          number={number}
          text={text}
          way={way}
          focused={asked}
          onChange={keepText}
          onCancel={() => keepText(undefined)}
          onSave={() => settle({ choice: 'edit', lines: editedLines(text) })}
        />
      ) : (
        <WayBox way={way}>
          {isSettled ? (
            <MergeLines label={lt('resolved')} lines={resolvedLines(hunk, pick)} way={way} />
          ) : (
            <View style={styles.sides}>
              {SIDES.map((side) => (
                <View key={side} style={styles.side}>
                  <OriginLabel origin={side} label={labels[side]} />
                  <MergeLines label={labels[side]} lines={resolvedLines(hunk, side)} way={way} />
                </View>
              ))}
            </View>
          )}
        </WayBox>
      )}
      <AroundLines lines={hunk.after} way={way} />
      {isEditing ? null : isSettled ? (
        <SettledBar number={number} editable={editable} onChange={() => setChanging(true)} onEdit={edit} />
      ) : (
        editable && <Choices number={number} onPick={settle} onEdit={edit} />
      )}
    </View>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    hunk: {
      gap: space(2),
      padding: space(3),
      borderWidth: borderW,
      borderColor: colors.hairline,
      borderRadius: radius.md,
      backgroundColor: colors.codeBg,
    },
    sides: { gap: space(2) },
    side: { gap: space(1) },
  }),
);
