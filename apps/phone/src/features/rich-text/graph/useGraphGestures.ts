/*
 * Turns fingers on a plot into a new view or a tapped place. Drag and pinch write their shares
 * into one `moved`, and `gestureView` applies the whole of it to the view they began with, so
 * steps don't add up rounding errors.
 */
import type { GraphModel } from '@ruvo/visuals/graphs/build-graph';
import { formatNumber } from '@ruvo/visuals/graphs/format-number';
import { nearestPoint } from '@ruvo/visuals/graphs/nearest-point';
import { toWorld, type View } from '@ruvo/visuals/graphs/view';
import { useMemo, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useOncePerFrame } from '#/features/rich-text/plots/useOncePerFrame';
import { gestureView, type Moved } from './gesture-view';
import type { Graph } from './useGraph';

const TAP_REACH = 22;
const TAP_SLOP = 8;

const STILL: Moved = { dx: 0, dy: 0, scale: 1, fx: 0, fy: 0 };

/** Dragging, pinching and tapping. An `inline` graph leaves upright drags to the chat, which scrolls. */
export function useGraphGestures(model: GraphModel | null, { setView, setHit }: Graph, inline: boolean) {
  // Each new view brings a new model. Reading it through a ref keeps the gesture objects the same
  // during a drag.
  const latest = useRef(model);
  latest.current = model;
  const show = useOncePerFrame(setView);

  return useMemo(() => {
    let start: View | null = null;
    let moved = STILL;
    let running = 0;

    const begin = (from: Partial<Moved> = {}) => {
      // Only the first of the two gestures fixes the starting view. A pinch that joins a drag adds
      // its focus and keeps the distance already moved.
      if (running === 0) [start, moved] = [latest.current?.view ?? null, STILL];
      running += 1;
      moved = { ...moved, ...from };
      setHit(null);
    };
    const move = (by: Partial<Moved>) => {
      moved = { ...moved, ...by };
      const drawn = latest.current;
      if (drawn && start) show(gestureView(start, drawn.width, drawn.height, moved));
    };
    const end = () => {
      running = Math.max(0, running - 1);
      // Forgotten only when both have ended, so one can go on after the other stops.
      if (running === 0) start = null;
    };

    const drag = Gesture.Pan()
      .runOnJS(true)
      .maxPointers(2)
      .onStart(() => begin())
      .onUpdate(({ translationX, translationY }) => move({ dx: translationX, dy: translationY }))
      .onEnd(end);
    // Twelve points sideways start the drag; fourteen up or down first give it up.
    if (inline) drag.activeOffsetX([-12, 12]).failOffsetY([-14, 14]);

    const pinch = Gesture.Pinch()
      .runOnJS(true)
      .onStart(({ focalX, focalY }) => begin({ fx: focalX, fy: focalY }))
      .onUpdate(({ scale }) => move({ scale }))
      .onEnd(end);

    const tap = Gesture.Tap()
      .runOnJS(true)
      .maxDistance(TAP_SLOP)
      .onEnd(({ x, y }, succeeded) => {
        const drawn = latest.current;
        if (!drawn || !succeeded) return;
        // A curve or point within reach wins and brings its own label. Otherwise the tapped place
        // itself is labelled, in the graph's coordinates.
        const near = nearestPoint(drawn, x, y, TAP_REACH);
        const place = toWorld(drawn.view, drawn.width, drawn.height, x, y);
        const label = `(${formatNumber(place.x)}, ${formatNumber(place.y)})`;
        setHit(near ? { ...near, snapped: true } : { sx: x, sy: y, label, snapped: false });
      });

    // Whichever comes first ends the others. A tap that waited for the others to fail would wait forever in a browser.
    return Gesture.Race(Gesture.Simultaneous(drag, pinch), tap);
  }, [inline, show, setHit]);
}
