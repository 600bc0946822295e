import type { PropsWithChildren, ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';
import { FullScreen } from '#/design/overlays/FullScreen';
import { ScrollView } from '#/design/surfaces/scrolling';
import { verbatim, type Words } from '#/design/text/verbatim';
import { lt } from '#/i18n/chart-texts';

interface FullScreenPlotProps extends PropsWithChildren {
  title: Words;
  onClose: () => void;
  right?: ReactNode;
  plot: (height: number) => ReactNode;
}

const LEAST_HEIGHT = 260;

/** A plot with more room. What belongs to it scrolls below, since a low screen hasn't room for all of it. */
export function FullScreenPlot({ title, onClose, right, plot, children }: FullScreenPlotProps) {
  const { height } = useWindowDimensions();
  return (
    <FullScreen title={title} closeLabel={verbatim(lt('graphClose'))} onClose={onClose} right={right}>
      {plot(Math.max(LEAST_HEIGHT, Math.round(0.55 * height)))}
      <ScrollView>{children}</ScrollView>
    </FullScreen>
  );
}
