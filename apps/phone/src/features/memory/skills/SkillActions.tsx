/*
 * Offers lock, revert, move and delete for one skill, showing just the rows that its flags allow.
 * Lock, revert and delete go through `run`, which marks the action as going, waits for it and
 * reports whether it worked. Revert and delete ask for confirmation first, and drop unsaved text
 * only after the server's part has succeeded. Moving is left to the caller through `onMove`.
 */
import type { SkillLeaf, SkillNode } from '@ruvo/protocol/memory/skill-records';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { confirm } from '#/design/overlays/dialog';
import { Spinner } from '#/design/status/Spinner';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';
import { attempt, type Change, ifDeleted, takeAway } from '#/features/memory/change';
import { newPlaces } from '#/features/memory/tree';
import { useLeave } from '#/features/memory/useLeave';
import { trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { useInstructions } from './written-instructions';

interface SkillActionsProps {
  leaf: SkillLeaf;
  tree: readonly SkillNode[];
  change: Change<{ leaf: SkillLeaf }>;
  reload: () => Promise<void>;
  onMove: () => void;
}

/**
 * Names the row that shows a spinner. Moving isn't among them, as its request is made by the
 * caller.
 */
type Action = 'lock' | 'revert' | 'delete';

/** What can be done with a skill as a whole. */
export function SkillActions({ leaf, tree, change, reload, onMove }: SkillActionsProps) {
  const { path, name, learned, edited, locked = false } = leaf;
  // Only `discard` is needed here: text written under this path makes no sense once the skill is
  // reverted or deleted.
  const { discard } = useInstructions(path, leaf.body);
  const leave = useLeave('/knows?tab=skills');
  const [doing, setDoing] = useState<Action | null>(null);
  // Stands below the hooks, which must run in the same order on each render. A built-in skill that
  // is neither edited nor locked has nothing to offer, so even the section title is left out.
  if (!learned && !edited && !locked) return null;

  // Gives what `attempt` gives, or false without starting `work` if another action was already
  // going.
  async function run(action: Action, work: () => Promise<unknown>) {
    if (doing) return false;
    setDoing(action);
    const worked = await attempt(work);
    setDoing(null);
    return worked;
  }

  const lock = () =>
    run('lock', () =>
      change(() => ostrel.lockSkillLeaf(path, !locked), {
        // Compares with the state that was asked for, and counts a missing flag as unlocked. When
        // a locked skill is unlocked, `!locked` is false, and an answer with no `locked` at all
        // means done.
        isDone: (now) => (now.leaf.locked ?? false) === !locked,
      }),
    );

  async function revert() {
    const isSure = await confirm({
      title: verbatim(trf('Revert {name}?', { name })),
      message: "Ruvo's changes to this built-in skill are dropped and the original comes back.",
      action: 'Revert',
      destructive: true,
    });
    if (!isSure) return;
    const revertAll = () => change(() => ostrel.revertSkillLeaf(path), { isDone: (now) => !now.leaf.edited });
    // A revert that fails leaves the unsaved text where it is.
    if (await run('revert', revertAll)) discard();
  }

  async function forget() {
    const isSure = await confirm({
      title: verbatim(trf('Delete {title}?', { title: name })),
      message: 'Ruvo will no longer know this skill.',
      action: 'Delete',
      destructive: true,
    });
    if (!isSure) return;
    // A skill that is no longer at its path may have been moved rather than deleted. This loads
    // the tree anew and looks for places that the tree on the screen doesn't have.
    const isElsewhere = async () => newPlaces(tree, (await ostrel.skillsTree()).tree, path).length > 0;
    const remove = () =>
      takeAway<unknown>(
        () => ostrel.deleteSkillLeaf(path),
        () => ifDeleted(() => ostrel.skillLeaf(path), isElsewhere),
      );
    // The page stays open and loads what the server has now; unsaved text is kept.
    if (!(await run('delete', remove))) return reload();
    discard();
    leave();
  }

  // Undefined leaves the right side of the row empty.
  const spinner = (action: Action) =>
    doing === action ? <Spinner size={16} color={colors.textDim} /> : undefined;
  return (
    <>
      <SectionTitle>This skill</SectionTitle>
      <Card>
        {learned || locked ? (
          <Row
            icon={locked ? 'lock-open-outline' : 'lock-closed-outline'}
            title={locked ? 'Unlock' : 'Lock'}
            subtitle={locked ? undefined : 'Stop Ruvo from changing this skill'}
            right={spinner('lock')}
            onPress={() => void lock()}
          />
        ) : null}
        {edited ? (
          <Row
            icon="arrow-undo-outline"
            title="Revert to original"
            right={spinner('revert')}
            onPress={() => void revert()}
          />
        ) : null}
        {learned ? <Row icon="swap-horizontal-outline" title="Rename or move" onPress={onMove} /> : null}
      </Card>
      {learned ? (
        <Card style={styles.danger}>
          <Row
            danger
            icon="trash-outline"
            title="Delete"
            right={spinner('delete')}
            onPress={() => void forget()}
          />
        </Card>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ danger: { marginTop: space(5) } });
