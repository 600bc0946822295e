import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { colors, radius, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { currentLocale, tr } from '#/i18n/lookup';
import { allowanceView, type PlanUsage } from './allowance';

interface AllowanceCardProps {
  usage: PlanUsage | null | undefined;
  onRetry: () => void;
}

const TITLE = "Today's allowance";
const COUNTS =
  'Counts every AI request: chats, helpers and teams, automations, images, and search and memory.';
const NOT_COUNTED = "Browser use and voice don't count.";

export function AllowanceCard({ usage, onRetry }: AllowanceCardProps) {
  const now = useEachSecond(true, (time) => time - (time % 60_000));
  if (usage === undefined) return <SkeletonRows n={2} />;
  const locale = currentLocale();
  const view = usage && allowanceView(usage, now, locale === 'en' ? undefined : locale);
  return (
    <Card style={styles.card}>
      <Text style={type.small}>{TITLE}</Text>
      {usage === null ? (
        <>
          <Text style={type.body}>Your allowance didn't load.</Text>
          <Button kind="secondary" size="sm" title="Try again" onPress={onRetry} style={styles.start} />
        </>
      ) : null}
      {usage && !view ? (
        <Text style={type.body}>Your organization pays for your AI use, so no daily allowance applies.</Text>
      ) : null}
      {view ? (
        <>
          <Text role="heading" aria-level={2} maxFontSizeMultiplier={1.3} style={styles.headline}>
            {verbatim(view.headline)}
          </Text>
          <Text style={type.small}>{verbatim(view.reset)}</Text>
          <Meter value={view.fraction} tone={view.tone} />
          {view.used ? <Text style={styles.used}>{verbatim(view.used)}</Text> : null}
          <Text style={type.small}>{verbatim(`${tr(COUNTS)} ${tr(NOT_COUNTED)}`)}</Text>
        </>
      ) : null}
    </Card>
  );
}

const FILLS = { danger: 'danger', warn: 'warning', accent: 'accent' } as const;

const Meter = ({ value, tone }: { value: number; tone: keyof typeof FILLS }) => (
  <View
    role="meter"
    aria-label={textOf(TITLE)}
    aria-valuemin={0}
    aria-valuemax={100}
    aria-valuenow={Math.round(value * 100)}
    style={styles.meter}
  >
    <View style={[styles.fill, { width: `${value * 100}%`, backgroundColor: colors[FILLS[tone]] }]} />
  </View>
);

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2), marginTop: space(4) },
    start: { alignSelf: 'flex-start', marginTop: space(2) },
    headline: { ...type.title, fontVariant: ['tabular-nums'] },
    used: { ...type.small, fontVariant: ['tabular-nums'] },
    meter: {
      height: 8,
      marginVertical: space(2),
      borderRadius: radius.full,
      backgroundColor: colors.hover,
      overflow: 'hidden',
    },
    fill: { height: '100%', borderRadius: radius.full },
  }),
);
