// A rough layout, so that lists know what they show and what is measured has a size. It knows columns, rows,
// shares of the room, edges, margins, paddings and lines of text. Rows don't wrap.
import type { Box } from '../messages';
import type { Node } from './views';

const LINE = 20;
const LETTER = 8;

export type Boxes = Map<number, Box>;
type Props = Node['props'];

const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0);

/** A length in points, or as a share of the whole. */
const lengthOf = (value: unknown, whole = 0): number | undefined => {
  if (typeof value === 'number') return value;
  return typeof value === 'string' && value.endsWith('%')
    ? (whole * Number.parseFloat(value)) / 100
    : undefined;
};

/** The first of these props that is a number, such as "marginLeft", "marginHorizontal" and "margin". */
const side = (props: Props, kind: string, ...names: string[]): number =>
  [...names, ''].map((name) => props[kind + name]).find((value) => typeof value === 'number') ?? 0;

const sidesOf = (props: Props, kind: 'margin' | 'padding') => ({
  left: side(props, kind, 'Left', 'Start', 'Horizontal'),
  right: side(props, kind, 'Right', 'End', 'Horizontal'),
  top: side(props, kind, 'Top', 'Vertical'),
  bottom: side(props, kind, 'Bottom', 'Vertical'),
});

const shareOf = ({ props }: Node): number => Math.max(0, props.flexGrow ?? props.flex ?? 0);
const isRow = ({ props }: Node) => String(props.flexDirection ?? 'column').startsWith('row');
const isText = ({ name }: Node) => name === 'RCTText';
const isInFlow = ({ props }: Node) => props.position !== 'absolute' && props.display !== 'none';
const lettersIn = ({ props, children }: Node): number =>
  String(props.text ?? '').length + sum(children.map(lettersIn));

/** Where the first child begins when the children leave room free. */
const indent = ({ props }: Node, free: number) =>
  ({ 'flex-end': free, center: free / 2 })[String(props.justifyContent)] ?? 0;

/** How wide something is when nothing says so. */
function ownWidth(node: Node): number {
  if (typeof node.props.width === 'number') return node.props.width;
  if (isText(node)) return lettersIn(node) * LETTER;
  const { left, right } = sidesOf(node.props, 'padding');
  const widths = node.children.filter(isInFlow).map(ownWidth);
  return left + right + (isRow(node) ? sum(widths) : Math.max(0, ...widths));
}

/** Whether it is a window of its own, in front of everything else. */
export const isWindow = (node?: Node) => node?.name === 'RCTModalHostView';

interface Room {
  width: number;
  /** Without one, a node is as high as its content. */
  height?: number;
}

/** Gives each node within the root its box, measured from the corner of its parent. */
export function layOut(root: Node, boxes: Boxes, screen: Required<Room>) {
  layOutNode(root, screen);

  function layOutNode(node: Node, given: Room): Box {
    const { width, height } = isWindow(node) ? screen : given;
    const box = { x: 0, y: 0, width, height: height ?? 0 };
    boxes.set(node.tag, box);
    if (isText(node)) {
      const lines = Math.ceil((lettersIn(node) * LETTER) / Math.max(width, LETTER));
      box.height = height ?? Math.max(1, lines) * LINE;
      return box;
    }

    const pad = sidesOf(node.props, 'padding');
    const scrolls = node.name === 'RCTScrollView';
    const inner = {
      width: Math.max(0, width - pad.left - pad.right),
      height: height === undefined || scrolls ? undefined : height - pad.top - pad.bottom,
    };
    const used = (isRow(node) ? inRow : inColumn)(node, inner, pad);
    box.height = height ?? Math.max(lengthOf(node.props.minHeight) ?? 0, used + pad.top + pad.bottom);
    for (const child of node.children) if (child.props.position === 'absolute') byEdges(child, box);
    return box;
  }

  /** Lays out a child within its margins. Gives the height that it takes, and what moves it to its place. */
  function place(child: Node, { width, height }: Room) {
    const out = sidesOf(child.props, 'margin');
    const room = height === undefined ? undefined : Math.max(0, height - out.top - out.bottom);
    const box = layOutNode(child, {
      width: lengthOf(child.props.width, width) ?? Math.max(0, width - out.left - out.right),
      height: lengthOf(child.props.height, height) ?? room,
    });
    return {
      height: box.height + out.top + out.bottom,
      move(x: number, y: number) {
        box.x = x + out.left;
        box.y = y + out.top;
      },
    };
  }

  /** Both give the height that the children take. */
  function inRow(node: Node, { width, height }: Room, pad: { left: number; top: number }): number {
    const flow = node.children.filter(isInFlow);
    const gap: number = node.props.columnGap ?? node.props.gap ?? 0;
    const own = flow.map((child) => (shareOf(child) ? 0 : Math.min(ownWidth(child), width)));
    const free = Math.max(0, width - sum(own) - gap * Math.max(0, flow.length - 1));
    const shares = sum(flow.map(shareOf));
    let x = pad.left + (shares ? 0 : indent(node, free));
    let used = 0;
    for (const [index, child] of flow.entries()) {
      const childWidth = shareOf(child) ? (free * shareOf(child)) / shares : (own[index] ?? 0);
      const placed = place(child, { width: childWidth, height });
      placed.move(x, pad.top);
      used = Math.max(used, placed.height);
      x += childWidth + gap;
    }
    return used;
  }

  function inColumn(node: Node, { width, height }: Room, pad: { left: number; top: number }): number {
    const flow = node.children.filter(isInFlow);
    const gap: number = node.props.rowGap ?? node.props.gap ?? 0;
    const share = (child: Node) => (height === undefined ? 0 : shareOf(child));
    const firm = flow.map((child) => (share(child) ? undefined : place(child, { width })));
    const taken = sum(firm.map((one) => one?.height ?? 0)) + gap * Math.max(0, flow.length - 1);
    const free = Math.max(0, (height ?? 0) - taken);
    const shares = sum(flow.map(share));
    let y = pad.top + (shares ? 0 : indent(node, free));
    for (const [index, child] of flow.entries()) {
      // What shares the rest of the room had to wait until the others had taken theirs.
      const placed = firm[index] ?? place(child, { width, height: (free * share(child)) / shares });
      placed.move(pad.left, y);
      y += placed.height + gap;
    }
    return taken;
  }

  function byEdges(child: Node, { width, height }: Box) {
    const edge = (whole: number, ...names: string[]) =>
      names.map((name) => lengthOf(child.props[name], whole)).find((value) => value !== undefined);
    const [left, right] = [edge(width, 'left', 'start', 'inset'), edge(width, 'right', 'end', 'inset')];
    const [top, bottom] = [edge(height, 'top', 'inset'), edge(height, 'bottom', 'inset')];
    const isWide = left !== undefined && right !== undefined;
    const wide = isWide ? width - left - right : Math.min(ownWidth(child), width);
    const isHigh = top !== undefined && bottom !== undefined;
    const placed = place(child, { width: wide, height: isHigh ? height - top - bottom : undefined });
    placed.move(
      left ?? (right === undefined ? 0 : width - wide - right),
      top ?? (bottom === undefined ? 0 : height - placed.height - bottom),
    );
  }
}
