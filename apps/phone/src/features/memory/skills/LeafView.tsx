/*
 * Draws a skill in three parts, a head, its instructions and a foot, from a leaf and tree that the
 * caller has loaded. The text of a learned skill goes to Instructions together with `change`,
 * while a built-in one is only rendered. LeafHead and LeafFoot are exported because LongSkill puts
 * the same two around its own list. Moving a skill begins in SkillActions, which calls back to
 * LeafFoot to open the path sheet. The picked path then runs through `move`, and the screen ends
 * up on the new route.
 */
import type { SkillLeaf, SkillNode } from '@ruvo/protocol/memory/skill-records';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Stagger } from '#/design/motion/Stagger';
import { Pill } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { attempt, type Change, ifMoved, takeAway } from '#/features/memory/change';
import { lastPart, skillRoute } from '#/features/memory/paths';
import { PathSheet } from '#/features/memory/sheets/PathSheet';
import { Markdown } from '#/features/rich-text/Markdown';
import { trf } from '#/i18n/lookup';
import { ostrel } from '#/state/connection/ostrel';
import { Instructions } from './Instructions';
import { SkillActions } from './SkillActions';
import { ToolCard } from './ToolCard';
import { moveInstructions } from './written-instructions';

export interface LeafViewProps {
  leaf: SkillLeaf;
  /**
   * Needed whole, not just the part around this leaf: the sheet lists its branches as places to
   * move to, and SkillActions compares it with a newer tree.
   */
  tree: readonly SkillNode[];
  /** The list from which it was opened shows only what was learned. */
  learned: boolean;
  change: Change<{ leaf: SkillLeaf }>;
  reload: () => Promise<void>;
}

const LOCKED = "Locked: Ruvo follows this skill as written and can't change it. You can still edit it here.";

/**
 * Goes depth first and names a branch before those inside it; leaves add nothing. A branch `a`
 * that holds the leaf `a/x` and the branch `a/b` gives `a`, `a/b`.
 */
const branches = (tree: readonly SkillNode[]): string[] =>
  tree.flatMap(({ kind, path, children = [] }) => (kind === 'branch' ? [path, ...branches(children)] : []));

export const LeafView = (props: LeafViewProps) => {
  const { leaf, change } = props;
  return (
    <Stagger>
      <LeafHead leaf={leaf} />
      {leaf.learned ? (
        <Instructions leaf={leaf} change={change} />
      ) : (
        <>
          <SectionTitle>Instructions</SectionTitle>
          <Card>
            {leaf.body.trim() ? (
              <Markdown text={leaf.body} size="sm" tight />
            ) : (
              <Text style={type.small}>No instructions.</Text>
            )}
          </Card>
        </>
      )}
      <LeafFoot {...props} />
    </Stagger>
  );
};

/** What stands above a skill's instructions. */
export function LeafHead({ leaf }: Pick<LeafViewProps, 'leaf'>) {
  // The server may leave `tools` out; the empty default then hides the whole section, title
  // included.
  const { learned, edited, locked, description, tools = [] } = leaf;
  return (
    <>
      <View style={styles.pills}>
        {learned ? <Pill label="Learned with you" tone="accent" /> : <Pill label="Built in" />}
        {edited ? <Pill label="Edited by Ruvo" tone="warn" /> : null}
        {locked ? <Pill label="Locked" icon="lock-closed" /> : null}
      </View>
      {locked ? <Text style={[type.small, styles.text]}>{LOCKED}</Text> : null}
      {description ? (
        <Text selectable style={[type.body, styles.text]}>
          {verbatim(description)}
        </Text>
      ) : null}
      {tools.length > 0 ? (
        <>
          <SectionTitle>Tools</SectionTitle>
          <View style={styles.tools}>
            {tools.map((used) => (
              <Pill key={used} label={verbatim(used)} />
            ))}
          </View>
        </>
      ) : null}
    </>
  );
}

/** What stands below them. */
export function LeafFoot({ leaf, tree, learned, change, reload }: LeafViewProps) {
  const { path, name, tool } = leaf;
  const navigation = useNavigation();
  const [moves, setMoves] = useState(false);

  // Takes the path picked or typed in the sheet. Picking the present path asks nothing of the
  // server and just closes the sheet.
  async function move(to: string) {
    if (to !== path) {
      // Reads the old path and then the new one, so that the outcome of a move can be looked up on
      // the server instead of being guessed from the request alone.
      const look = () =>
        ifMoved(
          () => ostrel.skillLeaf(path),
          () => ostrel.skillLeaf(to),
        );
      // Without success the page is loaded again and the rest is skipped: unsaved text stays under
      // the old path, the route stays, and `moves` isn't reset here.
      if (!(await attempt(() => takeAway<unknown>(() => ostrel.moveSkillLeaf(path, to), look))))
        return reload();
      // Unsaved text is kept by path, so it goes along before the route changes. The screen for
      // the new path would otherwise look under a key that holds nothing.
      moveInstructions(path, to);
      // The user may have gone to another screen during the request, and replacing the route then
      // would take that one away. Replacing, not pushing, keeps the old path out of the way back.
      if (navigation.isFocused()) router.replace(skillRoute(to, learned));
    }
    setMoves(false);
  }

  // Each branch is offered with the skill's own last part added, except where that is the present
  // path. With branches `a` and `b`, the skill `a/x` is offered only `b/x`.
  return (
    <>
      {leaf.learned ? null : <Text style={[type.caption, styles.note]}>Built-in skills are read-only.</Text>}
      {tool ? <ToolCard tool={tool} /> : null}
      <SkillActions leaf={leaf} tree={tree} change={change} reload={reload} onMove={() => setMoves(true)} />
      <PathSheet
        open={moves}
        onClose={() => setMoves(false)}
        title={verbatim(trf('Rename or move {title}', { title: name }))}
        hint="Pick a branch or type the full new path."
        options={branches(tree)
          .map((branch) => `${branch}/${lastPart(path)}`)
          .filter((place) => place !== path)}
        allowNew
        initial={path}
        onPick={move}
      />
    </>
  );
}

const styles = StyleSheet.create({
  pills: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space(2),
    marginTop: space(3),
    paddingHorizontal: space(4),
  },
  text: { marginTop: space(3), paddingHorizontal: space(4) },
  tools: { flexDirection: 'row', flexWrap: 'wrap', gap: space(2), paddingHorizontal: space(4) },
  note: { marginTop: space(2), paddingHorizontal: space(4) },
});
