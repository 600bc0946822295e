import type { CardNode, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { NodeKind } from '@ruvo/protocol/live-cards/ui-words';
import type { ComponentType } from 'react';
import { Buttons } from '#/features/live-cards/inputs/Buttons';
import { CalendarSlots } from '#/features/live-cards/inputs/CalendarSlots';
import { Checklist } from '#/features/live-cards/inputs/Checklist';
import { Choice } from '#/features/live-cards/inputs/Choice';
import { Compare } from '#/features/live-cards/inputs/Compare';
import { Form } from '#/features/live-cards/inputs/Form';
import { AvatarList } from './AvatarList';
import { Divider } from './Divider';
import { KeyValue } from './KeyValue';
import { ListNode } from './ListNode';
import { Progress } from './Progress';
import { RowNode } from './RowNode';
import { TableNode } from './TableNode';
import { Timeline } from './Timeline';

type Container = 'section' | 'tabs' | 'accordion' | 'columns';

/** How every kind of node looks that holds no others. A new one is a file and a line here. */
const VIEWS: { [Kind in Exclude<NodeKind, Container>]?: ComponentType<{ n: NodeOf<Kind> }> } = {
  avatar_list: AvatarList,
  buttons: Buttons,
  calendar_slots: CalendarSlots,
  checklist: Checklist,
  choice: Choice,
  compare: Compare,
  divider: Divider,
  form: Form,
  keyvalue: KeyValue,
  list: ListNode,
  progress: Progress,
  row: RowNode,
  table: TableNode,
  timeline: Timeline,
};

/** By the type of the node. */
export const NODE_VIEWS = new Map(
  Object.entries<unknown>(VIEWS) as [string, ComponentType<{ n: CardNode }>][],
);
