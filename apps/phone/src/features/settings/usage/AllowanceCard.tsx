/*
 * Shows today's AI allowance in one of four states: a placeholder while it loads, a message with a
 * retry when loading failed, a sentence when no daily allowance applies, or the full view with its
 * meter. `allowanceView` supplies the amounts, the reset text and the tone, and the card only lays
 * them out.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { useRetries } from '#/design/status/retries';
import { Skeleton } from '#/design/status/Skeleton';
import { Card } from '#/design/surfaces/Card';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { useServerNow } from '#/features/shared/useServerNow';
import { sentences } from '#/i18n/joined';
import { currentLocale, tr } from '#/i18n/lookup';
import { numberLocale } from '#/i18n/number-text';
import { allowanceView, type PlanUsage } from './allowance';
import { Meter } from './Meter';

interface AllowanceCardProps {
  /**
   * Undefined means still loading, and null means it failed. The two must not be merged.
   */
  usage: PlanUsage | null | undefined;
  onRetry: () => void;
}

const TITLE = "Today's allowance";
/**
 * Translated apart from `NOT_COUNTED` and then joined with it, so each has to remain a whole
 * sentence.
 */
const COUNTS =
  'Counts every AI request: chats, helpers and teams, automations, images, and search and memory.';
const NOT_COUNTED = "Browser use and voice don't count.";

export function AllowanceCard({ usage, onRetry }: AllowanceCardProps) {
  // Stands above the early return, because hooks must run in the same order on every render. It is
  // active only after a failure.
  useRetries(onRetry, usage === null);
  // One minute is also the smallest step in the reset text.
  const now = useServerNow(60_000);
  if (usage === undefined) return <Loading />;
  // Null both after a failure and when no allowance applies, which is why the branches below check
  // `usage` as well. In English no locale is passed, so `Intl` formats by the device's default.
  const view = usage && allowanceView(usage, now, currentLocale() === 'en' ? undefined : numberLocale());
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
          <Meter label={TITLE} value={view.fraction} tone={view.tone} />
          {view.used ? <Text style={styles.used}>{verbatim(view.used)}</Text> : null}
          <Text style={type.small}>{verbatim(sentences(tr(COUNTS), tr(NOT_COUNTED)))}</Text>
        </>
      ) : null}
    </Card>
  );
}

/**
 * One accessible element, so a screen reader meets a single "Loading" instead of four shapes.
 */
const Loading = () => (
  <View accessible role="progressbar" aria-label={textOf('Loading')}>
    <Card style={styles.card}>
      <Skeleton width="35%" height={14} />
      <Skeleton width="70%" height={28} />
      <Skeleton width="50%" height={14} />
      <Skeleton height={6} />
    </Card>
  </View>
);

/**
 * Tabular digits share one width, which keeps the amounts from shifting as they change.
 */
const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2), marginTop: space(4) },
    start: { alignSelf: 'flex-start', marginTop: space(2) },
    headline: { ...type.title, fontVariant: ['tabular-nums'] },
    used: { ...type.small, fontVariant: ['tabular-nums'] },
  }),
);
