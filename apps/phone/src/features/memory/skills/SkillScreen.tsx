/*
 * Takes a path from the route, loads what stands there and picks the view for it: a group's list,
 * a normal skill page or the virtualized page for long built-in text. SkillScreen reads the
 * parameters, and Skill does the loading and follows the path if the skill is moved. Each load
 * yields the tree, the node and the leaf together, so the views work from one snapshot. Single
 * changes are merged into it through `edit`, and `reload` fetches it anew.
 */
import type { SkillLeaf, SkillNode } from '@ruvo/protocol/memory/skill-records';
import { router } from 'expo-router';
import { StyleSheet } from 'react-native';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { ScrollPage } from '#/design/headers/ScrollPage';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useChange } from '#/features/memory/change';
import { LoadState } from '#/features/memory/LoadState';
import { PathLine } from '#/features/memory/PathLine';
import { lastPart, pathFromParam, skillRoute } from '#/features/memory/paths';
import { findNode } from '#/features/memory/tree';
import { useFollowed } from '#/features/memory/useFollowed';
import { useOwnAddress } from '#/features/memory/useOwnAddress';
import { useParams, usePathParam } from '#/features/shared/useParams';
import { ostrel } from '#/state/connection/ostrel';
import { LeafView } from './LeafView';
import { LongSkill } from './LongSkill';
import { learnedOnly } from './learned-only';
import { isLong } from './long-text';
import { skillRow } from './SkillRow';
import { bringInstructions, moveInstructions, useIsWritten } from './written-instructions';

/** One skill, or a group of them. */
export function SkillScreen() {
  const param = usePathParam();
  const { learned } = useParams<{ learned?: string }>();
  const path = pathFromParam(param);
  useOwnAddress(skillRoute(path, learned === '1'));
  // The key makes a new path start with fresh state, so that nothing loaded for one skill shows up
  // under another.
  return <Skill key={path} path={path} learned={learned === '1'} />;
}

interface LoadedSkill {
  tree: readonly SkillNode[];
  /**
   * Null when the tree has nothing at this path.
   */
  node: SkillNode | null;
  /** Null for a group. */
  leaf: SkillLeaf | null;
}

function Skill({ path, learned }: { path: string; learned: boolean }) {
  const isWritten = useIsWritten(path);
  const { data, isGone, edit, error, slow, reload } = useFollowed<SkillNode, LoadedSkill>(path, {
    loadTree: async () => (await ostrel.skillsTree()).tree,
    // `asking` is the tree on its way. It has to arrive first, since the kind of the node decides
    // whether there is a leaf to ask for.
    async load(asking) {
      const tree = await asking;
      const node = findNode(tree, path);
      // Only a known branch skips this request. A path that the tree doesn't have is still asked
      // for, so the server has the last word on whether it exists.
      const leaf = node?.kind === 'branch' ? null : (await ostrel.skillLeaf(path)).leaf;
      // Waits until unsaved text left under a lost path has been brought to this one, so that the
      // page doesn't appear before its text is in place.
      if (leaf) await bringInstructions(leaf, tree);
      return { tree, node, leaf };
    },
    // The text goes first, then the route: the new path mounts a new Skill, which looks for
    // unsaved text under its own key.
    onMoved(to) {
      moveInstructions(path, to);
      router.replace(skillRoute(to, learned));
    },
    isWritten,
    fallback: '/knows?tab=skills',
  });
  // A change answers with the leaf alone. It replaces `leaf` in the latest data, while `tree` and
  // `node` stay as they were until the next load.
  const change = useChange(
    () => ostrel.skillLeaf(path),
    ({ leaf }) => edit((latest) => ({ ...latest, leaf })),
    reload,
  );
  // `||` also passes over empty names, so the last part of the path stands in both before loading
  // and for a skill without a name.
  const title = data?.leaf?.name || data?.node?.name || lastPart(path);
  // A link may say anything: what nobody knows isn't shown as a name.
  const isUnknown = isGone && !data;
  const leaf = data?.leaf;
  // Only built-in text may be cut into parts; a learned skill of any length goes to LeafView,
  // which gives its text whole to Instructions. Text of exactly 20,000 characters still counts as
  // short.
  if (leaf && !leaf.learned && isLong(leaf.body)) {
    const skill = { leaf, tree: data.tree, learned, change, reload };
    return <LongSkill {...skill} title={title} onRefresh={reload} />;
  }
  return (
    <ScrollPage
      header={(scrolled) => (
        <ScreenHeader
          title={isUnknown ? 'What Ruvo knows' : verbatim(title)}
          scrolled={scrolled}
          fallback="/knows?tab=skills"
        />
      )}
      onRefresh={reload}
      style={styles.page}
    >
      <PathLine path={isUnknown ? '' : path} />
      <LoadState loaded={data !== null} error={error} slow={slow} onRetry={() => void reload()} />
      {leaf ? (
        <LeafView leaf={leaf} tree={data.tree} learned={learned} change={change} reload={reload} />
      ) : null}
      {data && !leaf ? <Group node={data.node} learned={learned} /> : null}
    </ScrollPage>
  );
}

/**
 * Lists direct children, and passes `learned` on in each route so that the filter holds further
 * down. A node without children, or none at all, gives the empty notice.
 */
function Group({ node, learned }: { node: SkillNode | null; learned: boolean }) {
  const inside = node?.children ?? [];
  const shown = learned ? learnedOnly(inside) : inside;
  return (
    <>
      {node?.description ? <Text style={styles.about}>{verbatim(node.description)}</Text> : null}
      <SectionTitle>{learned ? 'Learned with you' : 'Inside'}</SectionTitle>
      <Card>
        {shown.map((child) => skillRow(child, () => router.navigate(skillRoute(child.path, learned))))}
        {shown.length === 0 ? (
          <Empty icon="sparkles-outline" title={learned ? 'Nothing learned here yet' : 'No skills found'} />
        ) : null}
      </Card>
    </>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    page: { paddingTop: space(2) },
    about: { ...type.small, marginTop: space(3), paddingHorizontal: space(4) },
  }),
);
