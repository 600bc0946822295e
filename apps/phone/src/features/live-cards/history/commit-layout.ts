import type { CardCommit } from '@ruvo/protocol/live-cards/card-spec';

interface Sizes {
  /** The height of a commit's row. */
  rowH: number;
  /** From one lane to the next. */
  laneW: number;
  /** Beside the first lane and the last. */
  pad: number;
}

interface Dot {
  id: string;
  x: number;
  y: number;
  lane: number;
  pending: boolean;
  message: string;
}

interface Edge {
  /** The path as SVG draws it. */
  d: string;
  /** Whose colour it takes. */
  lane: number;
  dashed: boolean;
}

export interface CommitLayout {
  dots: Dot[];
  edges: Edge[];
  width: number;
  height: number;
  lanes: number;
}

/** Where the commits of a history stand, one in each row, and how lines lead from parents down to children. */
export function commitLayout(commits: readonly CardCommit[], { rowH, laneW, pad }: Sizes): CommitLayout {
  const lanes = Math.max(0, ...commits.map(({ branch }) => branch)) + 1;
  const dots = commits.map(({ id, branch, message, pending }, row) => ({
    id,
    x: pad + branch * laneW,
    y: row * rowH + rowH / 2,
    lane: branch,
    pending: pending === true,
    message,
  }));
  const byId = new Map(dots.map((dot) => [dot.id, dot]));
  const edges = dots.flatMap((child, row) =>
    (commits[row]?.parents ?? []).flatMap((id, order): Edge[] => {
      const parent = byId.get(id);
      if (!parent) return [];
      const isMerged = order > 0 && parent.lane !== child.lane;
      return [
        {
          d: isMerged ? mergedWay(parent, child, rowH) : ownWay(parent, child, rowH),
          lane: isMerged ? parent.lane : child.lane,
          dashed: child.pending,
        },
      ];
    }),
  );
  return { dots, edges, lanes, width: 2 * pad + (lanes - 1) * laneW, height: commits.length * rowH };
}

const points = (...numbers: number[]) => numbers.map((number) => Math.round(number * 10) / 10).join(' ');

/** Leaves the parent's lane at once, and runs down to the child in its own. */
function ownWay(parent: Dot, child: Dot, rowH: number): string {
  const { x, y } = parent;
  const bend = `C${points(x, y + rowH / 2, child.x, y + rowH / 2, child.x, y + rowH)}`;
  return `M${points(x, y)}${x === child.x ? '' : bend}V${points(child.y)}`;
}

/** Keeps to the parent's lane until the row above the child. */
function mergedWay({ x, y }: Dot, child: Dot, rowH: number): string {
  const half = child.y - rowH / 2;
  return `M${points(x, y)}V${points(child.y - rowH)}C${points(x, half, child.x, half, child.x, child.y)}`;
}
