/*
 * Paints what commitLayout worked out, in two layers of the same size. The still one holds settled
 * lines and dots; the one above it holds what is pending, and exists only if there is something
 * pending. Both use the same coordinates, so they fit together without being measured. The whole
 * is hidden from screen readers, as the rows speak for it.
 */
import type { CardCommit } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import Animated, { type CSSAnimationProperties } from 'react-native-reanimated';
import Svg, { Circle, Path } from 'react-native-svg';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { colors } from '#/design/theme';
import { branchColor } from '#/features/live-cards/card/branch-color';
import { useCard } from '#/features/live-cards/card/card-scope';
import { layoutIsRtl } from '#/platform/locale';
import type { CommitLayout } from './commit-layout';

interface GraphDrawingProps {
  /**
   * Must be the list that the layout was made from, in the same order: a dot finds its commit by
   * index.
   */
  commits: readonly CardCommit[];
  layout: CommitLayout;
}

/** The lines and dots of a history. What isn't merged yet breathes. */
export function GraphDrawing({ commits, layout: { dots, edges, width, height } }: GraphDrawingProps) {
  // Stops the endless animation while its screen is out of sight.
  const playState = useScreenFocused() ? 'running' : 'paused';
  // The card's own surface, which keeps lines away from the dots.
  const ground = useCard().spec.done ? colors.surface : colors.float;
  // Parents are looked up here. A commit with at least one that isn't shown gets a single faint
  // line from the top edge to its dot.
  const ids = new Set(dots.map(({ id }) => id));
  const settled = dots.filter(({ pending }) => !pending);
  // These dots are filled with the card's surface, which hides the line that ends in their centre.
  const pending = dots.filter(({ pending }) => pending);
  const dashed = edges.filter((edge) => edge.dashed);
  // Without this fill of none, SVG would fill the curves with black.
  const line = { fill: 'none', strokeWidth: 2, strokeLinecap: 'round' } as const;
  return (
    <View aria-hidden style={[styles.drawing, layoutIsRtl() && styles.mirrored]}>
      <Svg width={width} height={height}>
        {dots.map(({ x, y, lane }, index) =>
          // Its parent is left out.
          commits[index]?.parents?.some((id) => !ids.has(id)) ? (
            <Path key={index} {...line} d={`M${x} 0V${y}`} stroke={branchColor(lane)} opacity={0.5} />
          ) : null,
        )}
        {edges.map(({ d, lane, dashed }, index) =>
          dashed ? null : <Path key={index} {...line} d={d} stroke={branchColor(lane)} />,
        )}
        {settled.map(({ x, y, lane }) => (
          <Circle key={y} cx={x} cy={y} r={4.5} fill={branchColor(lane)} stroke={ground} strokeWidth={1.5} />
        ))}
      </Svg>
      {dashed.length + pending.length > 0 ? (
        <Animated.View
          style={[StyleSheet.absoluteFill, !REDUCED_MOTION && [BREATHING, { animationPlayState: playState }]]}
        >
          <Svg width={width} height={height}>
            {dashed.map(({ d, lane }, index) => (
              <Path key={index} {...line} d={d} stroke={branchColor(lane)} strokeDasharray="3 3" />
            ))}
            {pending.map(({ x, y, lane }) => (
              <Circle
                key={y}
                cx={x}
                cy={y}
                r={4.5}
                fill={ground}
                stroke={branchColor(lane)}
                strokeWidth={2}
                strokeDasharray="2 2"
              />
            ))}
          </Svg>
        </Animated.View>
      ) : null}
    </View>
  );
}

/**
 * Fades to 0.35 in 900 milliseconds and back in another 900. With reduced motion it is left out,
 * and the dashes alone tell what is pending.
 */
const BREATHING: CSSAnimationProperties = {
  animationName: { from: { opacity: 1 }, to: { opacity: 0.35 } },
  animationDuration: 900,
  animationTimingFunction: 'ease-in-out',
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
};

/**
 * Paths count x from the left. From right to left the box stands at the right edge and is flipped,
 * which puts the first lane outermost again.
 */
const styles = StyleSheet.create({
  drawing: { position: 'absolute', top: 0, start: 0, pointerEvents: 'none' },
  mirrored: { transform: [{ scaleX: -1 }] },
});
