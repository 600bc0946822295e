// What is on screen, as plain data for the process outside.
import type { View } from '../messages';
import { type Node, rootViews } from './views';

const TOLD = [
  'accessibilityElementsHidden',
  'accessibilityHint',
  'accessibilityLabel',
  'accessibilityRole',
  'accessibilityState',
  'activityState',
  'display',
  'editable',
  'importantForAccessibility',
  'opacity',
  'placeholder',
  'role',
  'selectable',
  'text',
];

/** Lists put their rows where they belong in any order. */
const isPlaced = ({ props }: Node) => props.position === 'absolute' && typeof props.top === 'number';
const inOrder = (views: Node[]): Node[] =>
  views.every(isPlaced) ? [...views].sort((a, b) => a.props.top - b.props.top) : views;

const told = ({ tag, name, props, children }: Node): View => ({
  ...Object.fromEntries(TOLD.filter((prop) => prop in props).map((prop) => [prop, props[prop]])),
  tag,
  name,
  children: inOrder(children).map(told),
});

export const snapshot = () => rootViews().map(told);
