/*
 * Turns the data of a graph or chart into a drawing once all of it is there, and shows a
 * placeholder until then. `GraphBlock` makes that choice from `complete`, so half-written JSON
 * never reaches the parser. `Visual` parses the body and hands the result to `Chart` or
 * `InteractiveGraph`. If parsing fails, the reader gets the source itself with the error below it.
 */
import { parseVisual } from '@ruvo/visuals/fences/parse-visual';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/design/icons/Icon';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { lt } from '#/i18n/chart-texts';
import { tr } from '#/i18n/lookup';
import { Chart } from './chart/Chart';
import { InteractiveGraph } from './graph/InteractiveGraph';
import { SidewaysScroll } from './SidewaysScroll';

export interface GraphBlockProps {
  /** The data of the graph or chart, as JSON. */
  body: string;
  lang?: 'graph' | 'chart';
  /** All of it has arrived. */
  complete: boolean;
}

/** Draws the data of a "graph" or "chart" block. */
export const GraphBlock = memo(({ body, lang = 'graph', complete }: GraphBlockProps) =>
  complete ? <Visual body={body} lang={lang} /> : <Arriving lang={lang} />,
);

type Lang = 'graph' | 'chart';

const Arriving = ({ lang }: { lang: Lang }) => (
  <View style={styles.arriving}>
    <Icon
      name={lang === 'chart' ? 'bar-chart-outline' : 'analytics-outline'}
      size={24}
      color={colors.textFaint}
    />
    <Text style={type.small}>{verbatim(lt(lang === 'chart' ? 'chartDrawing' : 'graphDrawing'))}</Text>
  </View>
);

function Visual({ body, lang }: { body: string; lang: Lang }) {
  // Parsing runs again only when the body or the language of the block changes. Other renders pass
  // on the same spec object.
  const result = useMemo(
    () =>
      parseVisual(lang, body, {
        otherLabel: lt('chartOther'),
        // The code of a warning picks its text and its other fields fill that in: a code `abc`
        // looks up `chartWarn_abc`.
        say: ({ code, ...fields }) => lt(`chartWarn_${code}`, fields),
      }),
    [body, lang],
  );
  if (!result.ok) {
    // A failed result may still tell which kind the data was, and that goes before `lang`: a
    // "graph" block with the kind `chart` gets the chart message. Without a kind, `lang` decides.
    const key = (result.kind ?? lang) === 'chart' ? 'chartError' : 'graphError';
    return <Unreadable body={body} message={lt(key, { error: tr(result.error) })} />;
  }
  return result.kind === 'chart' ? (
    <Chart spec={result.spec} warnings={result.warnings} />
  ) : (
    <InteractiveGraph spec={result.spec} />
  );
}

/**
 * The source can be selected and scrolls sideways instead of wrapping. Its box is fixed to
 * left-to-right, while the message below follows the app.
 */
const Unreadable = ({ body, message }: { body: string; message: string }) => (
  <View style={styles.unreadable}>
    <View style={styles.box}>
      <SidewaysScroll contentStyle={styles.source}>
        <Text selectable style={styles.code}>
          {verbatim(body)}
        </Text>
      </SidewaysScroll>
    </View>
    <Text style={styles.message}>{verbatim(message)}</Text>
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    arriving: {
      height: 160,
      alignItems: 'center',
      justifyContent: 'center',
      gap: space(2),
      borderRadius: radius.md,
      backgroundColor: colors.hover,
    },
    unreadable: { gap: space(2) },
    box: { borderRadius: radius.md, backgroundColor: colors.term, direction: 'ltr' },
    source: { padding: space(3) },
    code: { ...type.mono, lineHeight: 18, color: colors.termText },
    message: { ...type.small, color: colors.dangerText },
  }),
);
