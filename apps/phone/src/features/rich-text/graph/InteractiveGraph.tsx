/*
 * Puts a graph in a card with its legend and sliders, and on request shows it again on the full
 * screen. One `useGraph` state feeds both plots, so a view or slider value changed in one holds in
 * the other. Each plot still measures its own width and builds its own model.
 */
import type { GraphSpec } from '@ruvo/protocol/learning/graph-spec';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { FullScreenPlot } from '#/features/rich-text/plots/FullScreenPlot';
import { PlotCard } from '#/features/rich-text/plots/PlotCard';
import { lt } from '#/i18n/chart-texts';
import { GraphLegend } from './GraphLegend';
import { GraphPlot } from './GraphPlot';
import { Slider } from './Slider';
import { type Graph, useGraph } from './useGraph';

/**
 * Used in the card alone; on the full screen `FullScreenPlot` works out the height and hands it to
 * `plot`.
 */
const HEIGHT = 220;

/** A graph that can be dragged, pinched, tapped for coordinates, and changed by sliders. */
export function InteractiveGraph({ spec }: { spec: GraphSpec }) {
  const graph = useGraph(spec);
  const [isFull, setFull] = useState(false);
  const title = verbatim(spec.title || lt('graphTitle'));
  // Null until a drag or pinch has set a view, so a tap alone brings no button. Pressing it clears
  // the view, which takes the button away again.
  const reset = graph.view ? (
    <IconButton icon="scan-outline" label={verbatim(lt('graphReset'))} onPress={graph.reset} />
  ) : null;
  return (
    <PlotCard
      icon="analytics-outline"
      title={title}
      buttons={
        <>
          {reset}
          <IconButton
            icon="expand-outline"
            label={verbatim(lt('fullScreen'))}
            onPress={() => setFull(true)}
          />
        </>
      }
    >
      <GraphPlot spec={spec} graph={graph} height={HEIGHT} inline />
      <GraphLegend items={spec.items} />
      <Sliders spec={spec} graph={graph} />
      {isFull ? (
        <FullScreenPlot
          title={title}
          onClose={() => setFull(false)}
          right={reset}
          plot={(height) => <GraphPlot spec={spec} graph={graph} height={height} />}
        >
          <GraphLegend items={spec.items} />
          <Text style={styles.hint}>Drag to move · pinch to zoom · tap a curve for coordinates</Text>
          <Sliders spec={spec} graph={graph} />
        </FullScreenPlot>
      ) : null}
    </PlotCard>
  );
}

/**
 * Draws nothing for a missing or empty list. `value` comes after the spread so that the live value
 * wins over the one in the spec. `??` lets a slider stand at 0, and helps one that a later spec
 * adds, since `useGraph` fills its values on the first render only.
 */
const Sliders = ({ spec, graph }: { spec: GraphSpec; graph: Graph }) =>
  spec.sliders?.length ? (
    <View style={styles.sliders}>
      {spec.sliders.map((slider) => (
        <Slider
          key={slider.name}
          {...slider}
          value={graph.sliders[slider.name] ?? slider.value}
          onChange={(value) => graph.slide(slider.name, value)}
        />
      ))}
    </View>
  ) : null;

const styles = themed(() =>
  StyleSheet.create({
    sliders: { paddingVertical: space(1) },
    hint: { ...type.small, padding: space(3), textAlign: 'center' },
  }),
);
