/*
 * Measures its width, builds a model for that size, draws it and turns touches into a hit. The hit
 * goes to the drawing, the tooltip and the text for screen readers. Nothing is drawn until the
 * width is above zero. A hit stays after the finger has left, until another mark is found or a tap
 * finds none.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { buildChart } from '@ruvo/visuals/charts/build-chart';
import { type ChartHit, chartHit } from '@ruvo/visuals/charts/chart-hit';
import { tooltipRows, tooltipText } from '@ruvo/visuals/charts/chart-texts';
import { memo, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Svg from 'react-native-svg';
import { tap } from '#/design/buttons/haptic';
import { space } from '#/design/theme';
import { Heard } from '#/features/rich-text/plots/Heard';
import { useOncePerFrame } from '#/features/rich-text/plots/useOncePerFrame';
import { usePlotWidth } from '#/features/rich-text/plots/usePlotWidth';
import { lt } from '#/i18n/chart-texts';
import { ChartDrawing } from './ChartDrawing';
import { ChartTooltip } from './ChartTooltip';
import type { ChartKit } from './useChartKit';

interface ChartPlotProps {
  spec: ChartSpec;
  kit: ChartKit;
  /** What a screen reader says of the drawing. */
  label: string;
  height: number;
}

/** Labels that are wider than they should be reach into it. */
const MARGIN = space(2);

interface Touch {
  hit: ChartHit;
  /**
   * In the coordinates of the model. The picture is wider than the touched view by a margin on
   * each side, but its viewBox starts at minus that margin and it is pulled left by as much, so a
   * touch at x = 0 is x = 0 in the model.
   */
  x: number;
  y: number;
}

/** The drawing, and what a finger on it finds. */
export const ChartPlot = memo(({ spec, kit, label, height }: ChartPlotProps) => {
  const { width, onLayout } = usePlotWidth();
  const [touch, setTouch] = useState<Touch | null>(null);
  const show = useOncePerFrame(setTouch);
  const { full, compact } = kit.numbers;
  const model = useMemo(
    () => (width > 0 ? buildChart(spec, { width, height, format: full, compact }) : null),
    [spec, width, height, full, compact],
  );

  // The mark last felt, so that the phone taps once on entering a mark and not with every move on
  // it. Empty space resets it, and coming back to the same mark is felt again. Nothing drawn
  // depends on it, hence a ref.
  const felt = useRef<string | null>(null);
  // Where nothing is found, a drag keeps the last mark on show, and only a tap clears it.
  const scrub = (x: number, y: number, isTap: boolean) => {
    if (!model) return;
    const hit = chartHit(model, x, y);
    const key = hit && `${hit.index}:${hit.series ?? ''}`;
    if (key !== null && key !== felt.current) tap();
    felt.current = key;
    if (hit) show({ hit, x, y });
    else if (isTap) show(null);
  };
  // The gesture below is built once and would keep calling the function of the first render, with
  // the model of that time. Through this ref it reaches the newest one.
  const latest = useRef(scrub);
  latest.current = scrub;

  const gesture = useMemo(() => {
    // An upright drag belongs to the text around the chart.
    const drag = Gesture.Pan()
      .runOnJS(true)
      .minDistance(0)
      .activeOffsetX([-8, 8])
      .failOffsetY([-12, 12])
      .onStart(({ x, y }) => latest.current(x, y, false))
      .onUpdate(({ x, y }) => latest.current(x, y, false));
    const press = Gesture.Tap()
      .runOnJS(true)
      .maxDistance(8)
      .onEnd(({ x, y }, succeeded) => {
        if (succeeded) latest.current(x, y, true);
      });
    // Whichever is recognised first cancels the other, so one touch is never both a drag and a
    // tap.
    return Gesture.Race(drag, press);
  }, []);

  const tooltip = touch && tooltipRows(spec, touch.hit, kit.format, kit.words);
  return (
    <View onLayout={onLayout} style={[styles.plot, { height }]}>
      <GestureDetector gesture={gesture} touchAction="pan-y" userSelect="none">
        <View role="img" accessible aria-label={label} style={styles.drawing}>
          {model ? (
            <Svg
              width={width + 2 * MARGIN}
              height={height}
              viewBox={`${-MARGIN} 0 ${width + 2 * MARGIN} ${height}`}
              style={[styles.picture]}
            >
              <ChartDrawing spec={spec} kit={kit} model={model} hit={touch?.hit ?? null} />
            </Svg>
          ) : null}
        </View>
      </GestureDetector>
      {tooltip ? (
        <ChartTooltip tooltip={tooltip} kit={kit} x={touch.x} y={touch.y} width={width} height={height} />
      ) : null}
      <Heard>{tooltip ? tooltipText(tooltip, lt('chartTotal')) : ''}</Heard>
    </View>
  );
});

const styles = StyleSheet.create({
  /** Axes run left to right in every language. */
  plot: { marginHorizontal: MARGIN, direction: 'ltr' },
  drawing: { flex: 1 },
  picture: { marginLeft: -MARGIN },
});
