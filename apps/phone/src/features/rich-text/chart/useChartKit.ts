import type { ChartSpec } from '@ruvo/protocol/charts/chart-spec';
import type { ChartWords } from '@ruvo/visuals/charts/chart-texts';
import { chartNumberFormat, chartUnitFormat } from '@ruvo/visuals/charts/number-formats';
import { useMemo, useState } from 'react';
import { PALETTE_SIZE, plotColor } from '#/features/rich-text/plots/palette';
import { deviceLocale, lt } from '#/i18n/chart-texts';
import { numberLocale } from '#/i18n/number-text';

/** How this chart writes its numbers and colours its series, for all of its parts. */
export function useChartKit(spec: ChartSpec) {
  const [numbers] = useState(() => chartNumberFormat(numberLocale(deviceLocale())));
  return useMemo(() => {
    const words: ChartWords = {
      seriesName: (n) => lt('chartSeries', { n }),
      countName: lt('chartCount'),
      plain: numbers.full,
    };
    return {
      numbers,
      words,
      format: chartUnitFormat(spec.unit, numbers.full),
      compact: chartUnitFormat(spec.unit, numbers.compact),
      /** Slices take their colours from the palette, series may bring one. */
      color: (slot: number, series = slot) =>
        plotColor(slot, spec.type === 'pie' ? undefined : spec.series[series]?.color),
      /** Tells a slice from the one whose colour it repeats. */
      shade: (slot: number) => (slot < PALETTE_SIZE ? 1 : 0.6),
    };
  }, [spec, numbers]);
}

export type ChartKit = ReturnType<typeof useChartKit>;
