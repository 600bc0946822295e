/*
 * Turns a finished chart model into SVG shapes. Positions and path strings come from the model and
 * colours from the kit; what changes while a finger moves is the hit. Bars and dots are joined
 * into one path per series, so a touch redraws few elements, and the touched dots are laid over
 * them as circles. Axes and captions are left out for a pie.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { clamp } from '@ruvo/protocol/values/clamp';
import { clipText } from '@ruvo/protocol/values/clip-text';
import type { ChartHit } from '@ruvo/visuals/charts/chart-hit';
import { CHARACTER } from '@ruvo/visuals/charts/chart-layout';
import type { ChartModel, Dot } from '@ruvo/visuals/charts/chart-model';
import { useMemo } from 'react';
import { Circle, G, Line, Path, Rect } from 'react-native-svg';
import { colors, weight } from '#/design/theme';
import { PlotText } from '#/features/rich-text/plots/PlotText';
import type { ChartKit } from './useChartKit';

interface ChartDrawingProps {
  spec: ChartSpec;
  kit: ChartKit;
  model: ChartModel;
  /** What the finger is on. */
  hit: ChartHit | null;
}

/** What isn't touched steps back while something is. */
const FADED = 0.55;

/** More dots than this cover each other: they are smaller, and their outlines would hide what lies below. */
const MOST_APART = 400;

/** The marks of each series as one path: with a view for each, touching thousands of them would be slow. */
function perSeries<T extends { series: number }>(marks: T[], path: (mark: T) => string): [number, string][] {
  // A Map keeps the order in which the series first appear, and that is the order of painting.
  // Marks of the series 0, 1, 0 give two entries, the first with both paths of series 0. Nothing
  // is put between the joined parts, so each must begin with an absolute move, as a circle does
  // with its "M".
  const paths = new Map<number, string[]>();
  for (const mark of marks) {
    const known = paths.get(mark.series);
    if (known) known.push(path(mark));
    else paths.set(mark.series, [path(mark)]);
  }
  return [...paths].map(([series, parts]) => [series, parts.join('')]);
}

/**
 * Two half circles, because an arc that ends where it began isn't drawn. With cx 10, cy 5 and r 3
 * the path starts at 7 5, goes 6 to the right and 6 back.
 */
const circle = ({ cx, cy }: Dot, r: number) =>
  `M${cx - r} ${cy}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;

/** As much of a text as there is room for. */
const fitting = (text: string, room: number) => clipText(text, Math.max(3, Math.floor(room / CHARACTER)));

/** From back to front: grid, data, labels. */
export function ChartDrawing({ spec, kit, model, hit }: ChartDrawingProps) {
  const { areas, bars, lines, dots, slices, type } = model;
  const isScatter = type === 'scatter';
  const isCrowded = dots.length > MOST_APART;
  const size = isCrowded ? 2 : isScatter ? 3.5 : 3;
  // The hit is left out of the dependencies on purpose: a moving finger then reuses these strings,
  // however many dots there are.
  const dotPaths = useMemo(() => perSeries(dots, (dot) => circle(dot, size)), [dots, size]);
  // Without a hit the index is compared with undefined, and no dot passes. In a scatter chart the
  // series must match as well, so only that series is marked; elsewhere the dots of all series at
  // the touched index are.
  const touchedDots = dots.filter(
    ({ index, series }) => hit?.index === index && (!isScatter || hit.series === series),
  );
  // What comes later covers what came before. Bars go in two passes, the touched and then the
  // others, with the pass in the key because a series can appear in both. Without a hit all bars
  // count as touched, so the second pass is empty and nothing fades. For slices the fading is
  // multiplied with the kit's shade: a repeated colour at 0.6 goes down to 0.33.
  return (
    <>
      <Rect width={model.width} height={model.height} fill={colors.surface} />
      {type === 'pie' ? null : <Axes model={model} hit={hit} />}
      {areas.map(({ series, d }) => (
        <Path key={series} d={d} fill={kit.color(series)} fillOpacity={0.18} />
      ))}
      {[true, false].map((isTouched) =>
        perSeries(
          bars.filter(({ index }) => isTouched === (!hit || hit.index === index)),
          ({ d }) => d,
        ).map(([series, d]) => (
          <Path
            key={`${series} ${isTouched}`}
            d={d}
            fill={kit.color(series)}
            fillOpacity={isTouched ? 1 : FADED}
          />
        )),
      )}
      {lines.map(({ series, d }) => (
        <Path
          key={series}
          d={d}
          fill="none"
          stroke={kit.color(series)}
          strokeWidth={2.5}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      ))}
      {dotPaths.map(([series, d]) => (
        <Path
          key={series}
          d={d}
          fill={kit.color(series)}
          stroke={colors.surface}
          strokeWidth={isCrowded ? 0 : 1}
        />
      ))}
      {touchedDots.map(({ series, cx, cy }) => (
        <Circle
          key={series}
          cx={cx}
          cy={cy}
          r={5}
          fill={kit.color(series)}
          stroke={colors.surface}
          strokeWidth={2}
        />
      ))}
      {slices.map(({ index, d }) => (
        <Path
          key={index}
          d={d}
          fill={kit.color(index)}
          fillOpacity={kit.shade(index) * (hit && hit.index !== index ? FADED : 1)}
        />
      ))}
      <PieTotal spec={spec} kit={kit} model={model} />
      {model.categoryLabels.map(({ index, text, x, y, anchor, rotate }) => (
        <PlotText
          key={index}
          x={x}
          y={y}
          textAnchor={anchor}
          fill={colors.textDim}
          transform={rotate ? `rotate(${rotate} ${x} ${y})` : undefined}
        >
          {text}
        </PlotText>
      ))}
      {type === 'pie' ? null : <Captions spec={spec} model={model} />}
    </>
  );
}

/**
 * The band behind the touched category comes first, so that the grid lines stay visible on it, and
 * the stronger zero line comes last, over the grid line it may coincide with.
 */
function Axes({ model, hit }: Pick<ChartDrawingProps, 'model' | 'hit'>) {
  // "zero" is a position and may itself be 0, which is why it is compared with null below and not
  // just tested for truth.
  const { plot, horizontal, valueTicks, xTicks, zero, bands } = model;
  const { x, y, w, h } = plot;
  // The ends of a line across the plot at one value. In a horizontal chart the values run along x,
  // so the line stands upright at x = pos; otherwise it lies flat at y = pos.
  const across = (pos: number) =>
    horizontal ? { x1: pos, x2: pos, y1: y, y2: y + h } : { x1: x, x2: x + w, y1: pos, y2: pos };
  // Stays undefined when nothing is touched or when the model has no band for the touched index,
  // and then nothing is shaded.
  const band = bands.find(({ index }) => index === hit?.index);
  const below = y + h + 15;
  return (
    <>
      {band ? (
        <Rect
          {...(horizontal
            ? { x, y: band.x0, width: w, height: band.x1 - band.x0 }
            : { x: band.x0, y, width: band.x1 - band.x0, height: h })}
          rx={6}
          fill={colors.border}
          fillOpacity={0.5}
        />
      ) : null}
      {valueTicks.map(({ value, label, pos }) => (
        <G key={value}>
          <Line {...across(pos)} stroke={colors.border} strokeWidth={1} />
          <PlotText
            x={horizontal ? pos : x - 6}
            y={horizontal ? below : pos + 3.5}
            textAnchor={horizontal ? 'middle' : 'end'}
            fill={colors.textDim}
          >
            {label}
          </PlotText>
        </G>
      ))}
      {xTicks.map(({ value, label, pos }) => (
        <PlotText key={value} x={pos} y={below} textAnchor="middle" fill={colors.textDim}>
          {label}
        </PlotText>
      ))}
      {zero === null ? null : <Line {...across(zero)} stroke={colors.borderStrong} strokeWidth={1} />}
    </>
  );
}

/** The width of a bold character to its height. */
const BOLD = 0.65;

function PieTotal({ spec, kit, model: { pie } }: Omit<ChartDrawingProps, 'hit'>) {
  // This is rendered for every type of chart, so a model without a pie has to end here.
  if (!pie) return null;
  const total = kit.compact(pie.total);
  // The size follows r0 but gives way to long totals. With r0 = 48 there are 81.6 of room and the
  // usual size is 16. Four characters could be 31 high and stay at 16; ten characters shrink to
  // about 12.6.
  const room = 1.7 * pie.r0;
  const usual = clamp(pie.r0 / 3, 14, 22);
  return (
    <>
      <PlotText
        x={pie.cx}
        y={pie.cy + (spec.y_label ? 2 : 7)}
        textAnchor="middle"
        fontSize={Math.min(usual, room / total.length / BOLD)}
        fontWeight={weight.semibold}
        fill={colors.text}
      >
        {total}
      </PlotText>
      {spec.y_label ? (
        <PlotText x={pie.cx} y={pie.cy + 18} textAnchor="middle" fill={colors.textDim}>
          {fitting(spec.y_label, room)}
        </PlotText>
      ) : null}
    </>
  );
}

/** The room of a text in the middle of an axis, up to the nearer edge of the picture. */
const roomAround = (middle: number, length: number) => 2 * Math.min(middle, length - middle);

/**
 * Captions are centred on the plot, not on the picture, whose margins may differ. A plot that
 * starts at x = 40 and is 300 wide has its centre at 190; in a picture 350 wide the nearer edge is
 * 160 away, which leaves 320 for the text. The y caption is turned by a quarter, so its room is
 * measured along the height.
 */
function Captions({ spec, model: { plot, width, height } }: Pick<ChartDrawingProps, 'spec' | 'model'>) {
  const centre = plot.x + plot.w / 2;
  const middle = plot.y + plot.h / 2;
  return (
    <>
      {spec.x_label ? (
        <PlotText x={centre} y={height - 4} textAnchor="middle" fill={colors.textDim}>
          {fitting(spec.x_label, roomAround(centre, width))}
        </PlotText>
      ) : null}
      {spec.y_label ? (
        <PlotText
          x={11}
          y={middle}
          textAnchor="middle"
          fill={colors.textDim}
          transform={`rotate(-90 11 ${middle})`}
        >
          {fitting(spec.y_label, roomAround(middle, height))}
        </PlotText>
      ) : null}
    </>
  );
}
