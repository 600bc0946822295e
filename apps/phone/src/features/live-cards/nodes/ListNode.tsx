/*
 * Clamps the items, draws those that are left as points, numbered if asked, and tells below how
 * many are hidden.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { View } from 'react-native';
import { useClamped } from './clamp-items';
import { More } from './More';
import { Points } from './Points';

export function ListNode({ n: { items, ordered } }: { n: NodeOf<'list'> }) {
  const { shown, rest } = useClamped(items);
  return (
    <View>
      <Points items={shown} ordered={Boolean(ordered)} />
      <More n={rest} />
    </View>
  );
}
