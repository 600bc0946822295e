/*
 * Gathers the approval mode, the spending limits and the ways to see or export personal data on
 * one page. Settings come from the account store and changes go out through `patchSettings`, so
 * the page holds no copy of them. Its only state is the position of the limits, which lets a link
 * with `focus=limits` scroll to them once they are laid out.
 */
import { router } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TitledPage } from '#/design/headers/TitledPage';
import { FailureBar } from '#/design/status/FailureBar';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { patchSettings } from '#/features/settings/patch-settings';
import { useParams } from '#/features/shared/useParams';
import { trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { refreshMe } from '#/state/lifecycle/account-loads';
import { DataExportRow } from './DataExportRow';
import { LimitField } from './LimitField';
import { ModeCard } from './ModeCard';

/**
 * Space left above the limits' heading after scrolling to it.
 */
const ABOVE_LIMITS = 8;

/** When Ruvo asks first, what it may spend, and what it has seen. */
export function ApprovalsSection() {
  const settings = useStore((state) => state.settings);
  // Shown only while there are no settings at all; once some have loaded, a later failure doesn't
  // cover them.
  const failure = useStore((state) => state.failures.user);
  const page = useRef<ScrollView>(null);
  // Undefined until the first layout, as the position isn't known before then.
  const [limitsAt, setLimitsAt] = useState<number>();
  const { focus, at } = useParams<{ focus?: string; at?: string }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit brings another `at`.
  useEffect(() => {
    // On a first visit the effect runs before layout and stops here; setting `limitsAt` then runs
    // it again. It also follows when something above, such as the failure bar, moves the limits.
    if (focus !== 'limits' || limitsAt === undefined) return;
    // A position of 200 scrolls to 192, and one of 5 to 0 instead of a negative offset.
    page.current?.scrollTo({ y: Math.max(0, limitsAt - ABOVE_LIMITS), animated: true });
  }, [focus, at, limitsAt]);
  // Stands in until the settings tell the account's currency.
  const currency = settings?.currency ?? 'CAD';
  // Each limit is patched alone, together with the value its field showed when typing began.
  return (
    <TitledPage
      title="Approvals"
      lead="When Ruvo asks first, how much it can spend, and what it knows."
      scroll={page}
    >
      <FailureBar failure={settings ? undefined : failure} onRetry={() => void refreshMe()} />
      <SectionTitle>When Ruvo asks</SectionTitle>
      <ModeCard mode={settings?.reviewMode} />
      <View onLayout={({ nativeEvent }) => setLimitsAt(nativeEvent.layout.y)}>
        <SectionTitle>Spending limits</SectionTitle>
        <Card style={styles.limits}>
          <Text style={type.small}>
            Ruvo can never pay more than these. A payment above them asks you to raise the limit as part of
            approving it. Payments always need a hold plus Face ID or fingerprint.
          </Text>
          <View style={styles.fields}>
            <View style={styles.field}>
              <LimitField
                label={verbatim(trf('Per purchase ({currency})', { currency }))}
                limit={settings?.spendCapPerTxn}
                onSave={(spendCapPerTxn, seen) =>
                  void patchSettings({ spendCapPerTxn }, { spendCapPerTxn: seen })
                }
              />
            </View>
            <View style={styles.field}>
              <LimitField
                label="Per month"
                limit={settings?.spendCapMonthly}
                onSave={(spendCapMonthly, seen) =>
                  void patchSettings({ spendCapMonthly }, { spendCapMonthly: seen })
                }
              />
            </View>
          </View>
        </Card>
      </View>
      <SectionTitle>Privacy</SectionTitle>
      <Card>
        <Row
          icon="eye-outline"
          title="What Ruvo touched today"
          subtitle="Apps, files and actions, with switches to take access away"
          onPress={() => router.navigate('/activity')}
        />
        <Row
          icon="library-outline"
          title="What Ruvo knows"
          subtitle="See, edit, export or reset what Ruvo remembers"
          onPress={() => router.navigate('/knows')}
        />
      </Card>
      <DataExportRow />
    </TitledPage>
  );
}

/**
 * The two fields share a line while each can have 140 and the gap fits between them; otherwise the
 * second wraps, and each grows to the full width.
 */
const styles = StyleSheet.create({
  limits: { gap: space(4) },
  fields: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
  field: { flexGrow: 1, flexShrink: 1, flexBasis: 140 },
});
