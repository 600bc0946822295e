/*
 * Turns a node of the skill tree into a list row with its icon, last path part, subtitle and at
 * most one pill. Both the overview of skills and the page of a group use it.
 */
import type { SkillNode } from '@ruvo/protocol/memory/skill-records';
import { Pill } from '#/design/status/Pill';
import { Row } from '#/design/surfaces/Row';
import { verbatim } from '#/design/text/verbatim';
import { lastPart } from '#/features/memory/paths';
import { trf } from '#/i18n/lookup';

/** A skill, or a group of them, in a list. A function, so that the card sees the row. */
export function skillRow(node: SkillNode, onPress: () => void) {
  const { kind, path, description, children = [] } = node;
  // Counts direct children only, and shows just when the branch has no description.
  const inside = kind === 'branch' ? trf('{n} inside', { n: children.length }) : '';
  return (
    <Row
      key={path}
      icon={kind === 'branch' ? 'folder-outline' : 'sparkles-outline'}
      title={verbatim(lastPart(path))}
      subtitle={verbatim(description || inside)}
      pill={pillOf(node)}
      onPress={onPress}
    />
  );
}

/**
 * The first match wins: locked, then learned, then edited. A locked leaf that was also learned
 * shows only the lock, and a branch never shows one.
 */
function pillOf({ kind, learned, edited, locked }: SkillNode) {
  const isLeaf = kind === 'leaf';
  if (isLeaf && locked) return <Pill label="Locked" icon="lock-closed" />;
  if (learned) return <Pill label={isLeaf ? 'Learned with you' : 'Learned'} tone="accent" />;
  return edited ? <Pill label="Edited by Ruvo" /> : null;
}
