import type { LatLon, MapCardData, MapMarker } from '@ruvo/client/results/map';
import { type Project, pathD, projector } from '@ruvo/client/results/map-projection';
import { memo, useMemo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Svg, { Circle, G, Line, Path, Rect, Text as SvgText } from 'react-native-svg';
import { CARD_WIDTH } from '#/design/layout-widths';
import { colors, radius, space, weight } from '#/design/theme';

const WIDTH = 640;
const HEIGHT = 300;
const GRID = 40;
/** Of the marks, as a share of the size that they have on a drawing of its full width. */
const LEAST_SIZE = 0.8;

const steps = (end: number) => Array.from({ length: Math.ceil(end / GRID) }, (_, index) => index * GRID);

interface MapDrawingProps {
  m: MapCardData;
  /** What it shows, for those who can't see it. */
  label: string;
}

/** Where things lie, without streets: the line of a route, and the marks on it. */
export const MapDrawing = memo(({ m, label }: MapDrawingProps) => {
  const { line, markers } = m;
  const project = useMemo(
    () => projector([...line, ...markers.map(placeOf)], WIDTH, HEIGHT),
    [line, markers],
  );
  // About as wide as the card lets it be. On a phone, numbers that shrank with the drawing couldn't be read.
  const width = Math.min(useWindowDimensions().width, CARD_WIDTH.maxWidth) - space(16);
  const size = Math.max(1, (LEAST_SIZE * WIDTH) / width);
  const road = useMemo(() => (line.length > 1 ? pathD(line, project) : null), [line, project]);
  return (
    <View accessible role="img" aria-label={label} style={styles.map}>
      <Svg width="100%" height="100%" viewBox={`0 0 ${WIDTH} ${HEIGHT}`} aria-hidden>
        <Rect width={WIDTH} height={HEIGHT} fill={colors.hover} />
        {steps(WIDTH).map((x) => (
          <Line key={`x${x}`} x1={x} x2={x} y1={0} y2={HEIGHT} stroke={colors.hairline} strokeWidth={1} />
        ))}
        {steps(HEIGHT).map((y) => (
          <Line key={`y${y}`} x1={0} x2={WIDTH} y1={y} y2={y} stroke={colors.hairline} strokeWidth={1} />
        ))}
        {road ? <Road d={road} /> : <StraightLine markers={markers} project={project} />}
        {markers.map((marker, index) => (
          <G key={index} transform={`translate(${project(marker.lat, marker.lon)}) scale(${size})`}>
            <Mark role={marker.role} number={marker.n ?? index + 1} />
          </G>
        ))}
      </Svg>
    </View>
  );
});

const placeOf = ({ lat, lon }: MapMarker): LatLon => [lat, lon];

const ROUND = { fill: 'none', strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

const Road = ({ d }: { d: string }) => (
  <>
    <Path d={d} {...ROUND} stroke={colors.surface} strokeWidth={11} />
    <Path d={d} {...ROUND} stroke={colors.accent} strokeWidth={6} />
  </>
);

/** Between the ends of a way that nobody knows. */
function StraightLine({ markers, project }: { markers: MapMarker[]; project: Project }) {
  const from = markers.find(({ role }) => role === 'origin');
  const to = markers.find(({ role }) => role === 'destination');
  if (!from || !to) return null;
  const d = pathD([placeOf(from), placeOf(to)], project);
  return <Path d={d} {...ROUND} stroke={colors.accent} strokeWidth={4} strokeDasharray="2 10" />;
}

function Mark({ role, number }: { role: MapMarker['role']; number: number }) {
  if (role === 'origin') return <Circle r={9} fill={colors.surface} stroke={colors.accent} strokeWidth={5} />;
  if (role === 'destination') {
    return (
      <>
        <Circle r={12} fill={colors.accent} stroke={colors.surface} strokeWidth={4} />
        <Circle r={4} fill={colors.surface} />
      </>
    );
  }
  return (
    <>
      <Circle r={14} fill={colors.accent} stroke={colors.surface} strokeWidth={3} />
      {/* White on the light scheme's accent, and dark on the other one's, which is pale. */}
      <SvgText y={5} textAnchor="middle" fontSize={15} fontWeight={weight.semibold} fill={colors.surface}>
        {number}
      </SvgText>
    </>
  );
}

const styles = StyleSheet.create({
  map: { width: '100%', aspectRatio: WIDTH / HEIGHT, borderRadius: radius.md, overflow: 'hidden' },
});
