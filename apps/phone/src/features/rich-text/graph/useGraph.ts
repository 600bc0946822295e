import type { GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import type { View } from '@ruvo/visuals/graphs/view';
import { useState } from 'react';

/** A tapped place, in points of the plot. */
interface Hit {
  sx: number;
  sy: number;
  label: string;
  /** The tap met a curve or point. */
  snapped: boolean;
}

/** What the plot in the answer and the one on the full screen have in common. */
export function useGraph(spec: GraphSpec) {
  const [sliders, setSliders] = useState<Readonly<Record<string, number>>>(() =>
    Object.fromEntries((spec.sliders ?? []).map(({ name, value }) => [name, value])),
  );
  /** Null while the graph shows its own window. */
  const [view, setView] = useState<View | null>(null);
  const [hit, setHit] = useState<Hit | null>(null);
  return {
    sliders,
    slide: (name: string, value: number) =>
      setSliders((before) => (before[name] === value ? before : { ...before, [name]: value })),
    view,
    setView,
    hit,
    setHit,
    reset() {
      setView(null);
      setHit(null);
    },
  };
}

export type Graph = ReturnType<typeof useGraph>;
