/*
 * Draws a graph as SVG, with its grid, axes, curves and tapped place, and reads touches on it. The
 * measured width, the height, the slider values and the view go into `buildGraph`, whose model
 * carries screen coordinates ready to draw. The same model goes to the gesture hook, which writes
 * a new view or hit into `graph`, and that state brings the next drawing. Until the first layout
 * has given a width there is no model, so the frame keeps its height but stays empty.
 */
import type { GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import { clamp } from '@ruvo/protocol/values/clamp';
import { buildGraph, type GraphModel } from '@ruvo/visuals/graphs/build-graph';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Svg, { Circle, Line, Path, Rect } from 'react-native-svg';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, font, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { PlotText } from '#/features/rich-text/plots/PlotText';
import { plotColor } from '#/features/rich-text/plots/palette';
import { usePlotWidth } from '#/features/rich-text/plots/usePlotWidth';
import { lt } from '#/i18n/chart-texts';
import type { Graph } from './useGraph';
import { useGraphGestures } from './useGraphGestures';

interface GraphPlotProps {
  spec: GraphSpec;
  /**
   * State from `useGraph`, held by the caller so that two plots of one spec can share it.
   */
  graph: Graph;
  /**
   * Sets the frame as well as the model, so that touch positions and drawn positions use the same
   * scale.
   */
  height: number;
  /** It stands in a text that scrolls. */
  inline?: boolean;
}

export function GraphPlot({ spec, graph, height, inline = false }: GraphPlotProps) {
  const { width, onLayout } = usePlotWidth();
  const { sliders, view, hit } = graph;
  // `hit` is not among the dependencies: a tap moves the marker without computing the curves
  // again. `slide` keeps the old object when a value hasn't changed, so that doesn't rebuild the
  // model either.
  const model = useMemo(
    () => (width > 0 ? buildGraph(spec, { width, height, sliders, view: view ?? undefined }) : null),
    [spec, width, height, sliders, view],
  );
  const gesture = useGraphGestures(model, graph, inline);
  // The first item with an error supplies the message. The other items are still drawn beneath it.
  const problem = model?.items.find(({ error }) => error)?.error;
  return (
    <View onLayout={onLayout} style={{ height }}>
      {/* Upright drags over a graph in a text belong to the text. */}
      <GestureDetector gesture={gesture} touchAction={inline ? 'pan-y' : 'none'} userSelect="none">
        <View role="img" accessible aria-label={spokenName(spec)} style={styles.drawing}>
          {model ? (
            <Svg width={width} height={height}>
              <Rect width={width} height={height} fill={colors.surface} />
              {model.grid ? <Path d={model.gridPath} stroke={colors.border} strokeWidth={1} /> : null}
              {model.axes ? <Axes model={model} /> : null}
              {model.items.map((item, index) => (
                <Item key={index} item={item} color={plotColor(index, item.color)} />
              ))}
              {hit ? (
                <Circle
                  cx={hit.sx}
                  cy={hit.sy}
                  r={hit.snapped ? 5 : 3}
                  fill={hit.snapped ? colors.text : colors.textDim}
                  stroke={colors.surface}
                  strokeWidth={2}
                />
              ) : null}
            </Svg>
          ) : null}
        </View>
      </GestureDetector>
      {problem ? (
        <Text numberOfLines={2} style={styles.problem}>
          {verbatim(problem)}
        </Text>
      ) : null}
      <Live style={styles.place}>
        {hit ? <Text style={styles.coordinates}>{verbatim(hit.label)}</Text> : null}
      </Live>
    </View>
  );
}

/**
 * An empty title counts as none, because of `||`. Then each item gives its `expr`, or its `kind`
 * if it has no such field, joined by commas.
 */
const spokenName = ({ title, items }: GraphSpec) =>
  `${lt('graphTitle')}: ${title || items.map((item) => ('expr' in item ? item.expr : item.kind)).join(', ')}`;

/**
 * `axisX` is the height on screen at which the horizontal axis runs, and `axisY` the distance from
 * the left at which the upright one stands. Either can lie outside the picture; then its line is
 * left out, but its labels are still placed.
 */
function Axes({ model }: { model: GraphModel }) {
  const { width, height, axisX, axisY, axisXInView, axisYInView, xTicks, yTicks } = model;
  const line = { stroke: colors.borderStrong, strokeWidth: 1.25 };
  // Where the labels of the upright axis begin. In a width of 300, an axis at 150 gives 155, one
  // at -50 is held at 4 and gives 9, and one at 400 is held at 296 and gives 301.
  const beside = clamp(axisY, 4, width - 4) + 5;
  // Less than 30 points would be left for the label, so it ends 5 points before the right edge
  // instead of beginning at `beside`.
  const isAtEnd = beside > width - 30;
  // The baseline under the horizontal axis. In a height of 220, an axis at 110 gives 123, one at
  // 400 gives 216, and one at -50 gives 12, which leaves room for the letters above the baseline.
  const below = clamp(axisX + 13, 12, height - 4);
  const text = { fill: colors.textDim, halo: colors.surface };
  // Worked out before the upright axis is labelled, since `isTaken` compares with these places. On
  // a clash the label of the upright axis gives way.
  const across = ticksOf(xTicks, width);
  // While an axis is out of view, its labels keep to the edge, where those of the other one may be.
  const isTaken = (at: number) =>
    Math.abs(at + 3.5 - below) < LINE && across.some((tick) => Math.abs(tick.at - beside) < NEAR);
  return (
    <>
      {axisXInView ? <Line x1={0} x2={width} y1={axisX} y2={axisX} {...line} /> : null}
      {axisYInView ? <Line x1={axisY} x2={axisY} y1={0} y2={height} {...line} /> : null}
      {across.map(({ at, label }) => (
        <PlotText key={at} x={at} y={below} textAnchor="middle" {...text}>
          {label}
        </PlotText>
      ))}
      {ticksOf(yTicks, height).map(({ at, label }) =>
        isTaken(at) ? null : (
          <PlotText
            key={at}
            x={isAtEnd ? width - 5 : beside}
            y={at + 3.5}
            textAnchor={isAtEnd ? 'end' : 'start'}
            {...text}
          >
            {label}
          </PlotText>
        ),
      )}
    </>
  );
}

/**
 * Baselines closer than this count as one line. With `below` at 123, a tick at 115 has its
 * baseline at 118.5, only 4.5 away.
 */
const LINE = 14;
/**
 * How near, sideways, the middle of a label has to be to `beside` before the two count as
 * clashing. Both this and `LINE` must be undercut for a label to be dropped.
 */
const NEAR = 40;

/** A label this near to the edge of the picture would be cut. */
const EDGE = 12;

/** The origin needs no label: two axes would write into each other there. */
const ticksOf = ({ values, screen, labels }: GraphModel['xTicks'], length: number) =>
  values.flatMap((value, i) => {
    // `screen` and `labels` must run parallel to `values`; the index is not checked.
    const at = screen[i]!;
    const isShown = value !== 0 && at > EDGE && at < length - EDGE;
    // Puts a true minus sign for the hyphen, so "-2" reads "−2". Only the first hyphen is
    // replaced.
    return isShown ? [{ at, label: labels[i]!.replace('-', '−') }] : [];
  });

/**
 * Memoised because a tap renders the plot again while the model, and so each `item`, stays the
 * same object. The order matters: the pale area of an inequality lies under its outline, while the
 * fill of a vector covers the end of its line.
 */
const Item = memo(({ item, color }: { item: GraphModel['items'][number]; color: string }) => {
  const { kind, paths, fill, dashed, points, label } = item;
  return (
    <>
      {kind === 'ineq' && fill ? <Path d={fill} fill={color} fillOpacity={0.14} /> : null}
      {paths.map((path, index) => (
        <Path
          key={index}
          d={path}
          fill="none"
          stroke={color}
          strokeWidth={2.5}
          strokeLinecap="round"
          strokeLinejoin="round"
          strokeDasharray={dashed ? [6, 5] : undefined}
        />
      ))}
      {kind === 'vector' && fill ? <Path d={fill} fill={color} /> : null}
      {points.map(({ sx, sy }) => (
        <Circle key={`${sx} ${sy}`} cx={sx} cy={sy} r={4.5} fill={color} />
      ))}
      {label
        ? points.map(({ sx, sy }) => (
            <PlotText key={`${sx} ${sy}`} x={sx + 7} y={sy - 7} fill={colors.text}>
              {label}
            </PlotText>
          ))
        : null}
    </>
  );
});

const styles = themed(() =>
  StyleSheet.create({
    /** Coordinates run left to right in every language. */
    drawing: { flex: 1, direction: 'ltr' },
    problem: {
      ...type.small,
      position: 'absolute',
      top: space(2),
      start: space(3),
      end: space(3),
      color: colors.dangerText,
      pointerEvents: 'none',
    },
    place: { position: 'absolute', bottom: space(2), start: space(2), pointerEvents: 'none' },
    coordinates: {
      paddingVertical: space(1),
      paddingHorizontal: space(2),
      borderRadius: radius.xs,
      overflow: 'hidden',
      backgroundColor: colors.float,
      fontFamily: font.mono,
      fontSize: size.caption,
      color: colors.text,
      direction: 'ltr',
    },
  }),
);
