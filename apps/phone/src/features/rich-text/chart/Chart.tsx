/*
 * Shows a chart as a card: plot, legend, a table that opens on demand, a caption and warnings,
 * with buttons that share the numbers and open the plot in full screen. One kit is made from the
 * spec here and handed to plot, legend and table, so that they write numbers and pick colours
 * alike. The card's plot stays mounted while the full-screen one is open, and each keeps its own
 * touch.
 */
import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import { chartCsv } from '@ruvo/visuals/charts/chart-csv';
import { chartValueCount } from '@ruvo/visuals/charts/chart-texts';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { FullScreenPlot } from '#/features/rich-text/plots/FullScreenPlot';
import { PlotCard } from '#/features/rich-text/plots/PlotCard';
import { lt } from '#/i18n/chart-texts';
import { shareText } from '#/platform/share-text';
import { ChartLegend } from './ChartLegend';
import { ChartPlot } from './ChartPlot';
import { ChartTable } from './ChartTable';
import { useChartKit } from './useChartKit';

interface ChartProps {
  /**
   * The kit, the model, the legend and the table are remembered by the identity of this object. A
   * spec made anew at every render would have them all worked out again.
   */
  spec: ChartSpec;
  /** What had to be changed to draw it. */
  warnings?: string[];
}

/** A chart in an answer: its numbers can be touched, read as a table and taken along. */
export function Chart({ spec, warnings = [] }: ChartProps) {
  const kit = useChartKit(spec);
  const [isFull, setFull] = useState(false);
  const [hasTable, setTable] = useState(false);
  const isPie = spec.type === 'pie';
  const title = spec.title ?? lt('chart');

  // The CSV is made at the press, not while drawing, and gets the full number format instead of
  // the compact one. The title, or the general word for a chart where the spec has none, names the
  // file too.
  const share = () => {
    const csv = chartCsv(spec, kit.numbers.full, kit.words);
    // Whoever closes the sheet has shared nothing, and knows it.
    shareText(title, csv, `${title}.csv`).catch(() => {});
  };
  // Stands for the drawing as a whole, in the card and in full screen. The type is part of the
  // key: a pie asks for "chartType_pie", so a new type needs a text of that name.
  const spoken = lt('chartLabel', {
    title,
    type: lt(`chartType_${spec.type}`),
    count: chartValueCount(spec),
  });
  return (
    <PlotCard
      icon={isPie ? 'pie-chart-outline' : 'bar-chart-outline'}
      title={verbatim(title)}
      buttons={
        <>
          <IconButton icon="share-outline" label={verbatim(lt('chartShare'))} onPress={share} />
          <IconButton
            icon="expand-outline"
            label={verbatim(lt('fullScreen'))}
            onPress={() => setFull(true)}
          />
        </>
      }
    >
      <ChartPlot spec={spec} kit={kit} label={spoken} height={isPie ? 200 : 220} />
      <ChartLegend spec={spec} kit={kit} />
      <Press
        expanded={hasTable}
        hitSlop={{ top: 6, bottom: 6 }}
        onPress={() => setTable(!hasTable)}
        style={styles.toggle}
      >
        <Text style={styles.toggleText}>{verbatim(lt(hasTable ? 'chartHideData' : 'chartShowData'))}</Text>
      </Press>
      {hasTable ? <ChartTable spec={spec} kit={kit} /> : null}
      {spec.caption ? <Text style={styles.note}>{verbatim(spec.caption)}</Text> : null}
      {warnings.map((warning, index) => (
        <Text key={index} style={[styles.note, { color: colors.warnText }]}>
          {verbatim(warning)}
        </Text>
      ))}
      {isFull ? (
        <FullScreenPlot
          title={verbatim(title)}
          onClose={() => setFull(false)}
          plot={(height) => <ChartPlot spec={spec} kit={kit} label={spoken} height={height} />}
        >
          <ChartLegend spec={spec} kit={kit} />
        </FullScreenPlot>
      ) : null}
    </PlotCard>
  );
}

const styles = themed(() =>
  StyleSheet.create({
    toggle: {
      alignSelf: 'flex-start',
      minHeight: 32,
      justifyContent: 'center',
      paddingHorizontal: space(3),
      marginBottom: space(1),
    },
    toggleText: { ...type.small, fontWeight: weight.medium, color: colors.accentStrong },
    note: { ...type.small, paddingHorizontal: space(3), paddingBottom: space(2) },
  }),
);
