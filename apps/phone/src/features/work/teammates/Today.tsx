/*
 * Condenses a teammate's tasks into four figures and some lines of text, all computed by digestOf
 * on each render. Null tasks mean that they aren't loaded: the figures are then dashes with a
 * skeleton below, whereas an empty list gives real zeros and "Nothing yet today."
 */
import { digestOf } from '@ruvo/client/organization/teammate-rules';
import type { AgentTask } from '@ruvo/protocol/organization/work-records';
import { StyleSheet, View } from 'react-native';
import { Skeleton } from '#/design/status/Skeleton';
import { useFontScale } from '#/design/text/font-scale';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, size, space, type, weight } from '#/design/theme';
import { themed } from '#/design/themed';
import { Card } from '#/design/work-kit/Card';
import { Section } from '#/design/work-kit/Section';
import { tr } from '#/i18n/lookup';
import { shownMoney } from '#/i18n/money';
import { say } from '#/i18n/say';
import { ostrel } from '#/state/connection/ostrel';

/** A teammate's day in four figures. */
export function Today({ tasks }: { tasks: AgentTask[] | null }) {
  // The day is judged by the server's time, not by the phone's clock. Null tasks are digested as
  // an empty list, which gives figures that figure must hide.
  const { done, waiting, failed, spentCents, lines } = digestOf(tasks ?? [], ostrel.serverTime.now(), say);
  // Without this, a day that hasn't loaded would look like one on which nothing happened.
  const figure = (known: number | string) => (tasks ? known : '–');
  return (
    <Section title="Today">
      <Card style={styles.card}>
        <View style={styles.figures}>
          <Stat n={figure(done)} label="Done" />
          <Stat n={figure(waiting)} label="Waiting" tone={waiting > 0 ? 'warn' : undefined} />
          <Stat n={figure(failed)} label="Blocked" tone={failed > 0 ? 'bad' : undefined} />
          <Stat n={figure(shownMoney(spentCents, 'USD'))} label="Spent" />
        </View>
        {lines.map((line, index) => (
          <Text key={`${index}/${line}`} style={type.small}>
            {verbatim(`• ${line}`)}
          </Text>
        ))}
        {lines.length === 0 && tasks ? <Text style={type.small}>Nothing yet today.</Text> : null}
        {tasks ? null : <Skeleton width="60%" height={12} />}
      </Card>
    </Section>
  );
}

interface StatProps {
  n: number | string;
  label: string;
  tone?: 'warn' | 'bad';
}

/**
 * Names of colours rather than their values, so colors is read anew at each render.
 */
const TONES = { warn: 'warnText', bad: 'dangerText' } as const;

/**
 * The basis before font scaling: at a scale of 1.5 a figure asks for 108. The row wraps once the
 * four no longer fit, and flexGrow shares out what is left.
 */
const STAT_WIDTH = 72;

/**
 * Read out as one element, such as "Done: 3", instead of as a number and a separate caption. A
 * long figure shrinks to stay on its line.
 */
const Stat = ({ n, label, tone }: StatProps) => (
  <View
    accessible
    role="img"
    aria-label={`${tr(label)}: ${n}`}
    style={[styles.stat, { flexBasis: STAT_WIDTH * useFontScale(2) }]}
  >
    <Text
      numberOfLines={1}
      adjustsFontSizeToFit
      style={[styles.figure, tone && { color: colors[TONES[tone]] }]}
    >
      {verbatim(n)}
    </Text>
    <Text style={type.caption}>{label}</Text>
  </View>
);

/**
 * The tone's colour comes after styles.figure in the style array, so it overrides the text colour
 * set here.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    figures: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space(3), marginBottom: space(1) },
    stat: { flexGrow: 1, gap: space(0.5) },
    figure: {
      fontSize: size.h3,
      fontWeight: weight.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
