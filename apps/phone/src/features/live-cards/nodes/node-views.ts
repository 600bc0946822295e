/*
 * Finds the component that draws a node, by the node's type. VIEWS is typed kind by kind, so a
 * missing entry, or a component made for another kind of node, doesn't compile. NODE_VIEWS is
 * built from it once, when the module loads, and gives up that precision so that any string can be
 * looked up and any CardNode passed. From there on the compiler no longer helps: a component must
 * be given a node of the very type it was looked up by.
 */
import type { CardNode, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import type { NodeKind } from '@ruvo/protocol/live-cards/ui-words';
import type { ComponentType } from 'react';
import { Callout } from '#/features/live-cards/content/Callout';
import { CodeNode } from '#/features/live-cards/content/CodeNode';
import { Gallery } from '#/features/live-cards/content/Gallery';
import { GraphNode } from '#/features/live-cards/content/GraphNode';
import { GridNode } from '#/features/live-cards/content/GridNode';
import { ImageNode } from '#/features/live-cards/content/ImageNode';
import { LinkNode } from '#/features/live-cards/content/LinkNode';
import { MediaNode } from '#/features/live-cards/content/MediaNode';
import { Meter } from '#/features/live-cards/content/Meter';
import { Price } from '#/features/live-cards/content/Price';
import { Quote } from '#/features/live-cards/content/Quote';
import { Stat } from '#/features/live-cards/content/Stat';
import { StepsGuide } from '#/features/live-cards/content/StepsGuide';
import { TextNode } from '#/features/live-cards/content/TextNode';
import { CommitGraph } from '#/features/live-cards/history/CommitGraph';
import { Buttons } from '#/features/live-cards/inputs/Buttons';
import { CalendarSlots } from '#/features/live-cards/inputs/CalendarSlots';
import { Checklist } from '#/features/live-cards/inputs/Checklist';
import { Choice } from '#/features/live-cards/inputs/Choice';
import { Compare } from '#/features/live-cards/inputs/Compare';
import { Form } from '#/features/live-cards/inputs/Form';
import { DiffRow } from '#/features/live-cards/merge/DiffRow';
import { AvatarList } from './AvatarList';
import { Divider } from './Divider';
import { KeyValue } from './KeyValue';
import { ListNode } from './ListNode';
import { Progress } from './Progress';
import { RowNode } from './RowNode';
import { TableNode } from './TableNode';
import { Timeline } from './Timeline';

/**
 * The kinds that hold other nodes and so have no entry in VIEWS: NODE_VIEWS gives undefined for
 * "tabs", but RowNode for "row". sectionsOf takes the same four apart, and the two must agree. A
 * kind added only here would need no view and still compile, but sectionsOf would answer null for
 * it, as for a node that holds nothing.
 */
type Container = 'section' | 'tabs' | 'accordion' | 'columns';

/** How every kind of node looks that holds no others. A new one is a file and a line here. */
const VIEWS: { [Kind in Exclude<NodeKind, Container>]: ComponentType<{ n: NodeOf<Kind> }> } = {
  avatar_list: AvatarList,
  buttons: Buttons,
  calendar_slots: CalendarSlots,
  callout: Callout,
  checklist: Checklist,
  choice: Choice,
  code: CodeNode,
  commit_graph: CommitGraph,
  compare: Compare,
  diff: DiffRow,
  divider: Divider,
  form: Form,
  gallery: Gallery,
  graph: GraphNode,
  grid: GridNode,
  image: ImageNode,
  keyvalue: KeyValue,
  link: LinkNode,
  list: ListNode,
  media: MediaNode,
  meter: Meter,
  price_breakdown: Price,
  progress: Progress,
  quote: Quote,
  row: RowNode,
  stat: Stat,
  steps_guide: StepsGuide,
  table: TableNode,
  text: TextNode,
  timeline: Timeline,
};

/** By the type of the node. */
export const NODE_VIEWS = new Map(
  Object.entries<unknown>(VIEWS) as [string, ComponentType<{ n: CardNode }>][],
);
