import { REVIEW_MODES, type ReviewMode, reviewModeInfo } from '@ruvo/protocol/safety/review-modes';
import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { IconButton } from '#/design/buttons/IconButton';
import { Segmented } from '#/design/fields/Segmented';
import { fade } from '#/design/motion/entrances';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import type { ScrollView } from '#/design/surfaces/scrolling';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { MODE_LINE } from '#/features/approvals/mode-words';
import { patchSettings } from '#/features/settings/patch-settings';
import { SettingsPage } from '#/features/settings/SettingsPage';
import { tr, trf } from '#/i18n/lookup';
import { useStore } from '#/state/account/account-store';
import { ostrel } from '#/state/connection/ostrel';
import { DataExportRow } from './DataExportRow';
import { LimitField } from './LimitField';

const ABOVE_LIMITS = 8;

const MODES = REVIEW_MODES.map(({ value, short }) => ({
  value,
  label: short,
  tone: value === 'auto' ? ('warn' as const) : undefined,
}));

async function chooseMode(reviewMode: ReviewMode) {
  await patchSettings({ reviewMode });
  ostrel.refreshInstanceSettings().catch(() => {});
}

/** When Ruvo asks first, what it may spend, and what it has seen. */
export function ApprovalsSection() {
  const settings = useStore((state) => state.settings);
  const page = useRef<ScrollView>(null);
  const [limitsAt, setLimitsAt] = useState<number>();
  const { focus, at } = useLocalSearchParams<{ focus?: string; at?: string }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit brings another `at`.
  useEffect(() => {
    if (focus !== 'limits' || limitsAt === undefined) return;
    page.current?.scrollTo({ y: Math.max(0, limitsAt - ABOVE_LIMITS), animated: true });
  }, [focus, at, limitsAt]);
  const currency = settings?.currency ?? 'CAD';
  return (
    <SettingsPage
      title="Approvals"
      lead="When Ruvo asks first, how much it can spend, and what it knows."
      scroll={page}
    >
      <SectionTitle>When Ruvo asks</SectionTitle>
      <ModeCard mode={settings?.reviewMode ?? 'manual'} />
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
                onSave={(spendCapPerTxn) => void patchSettings({ spendCapPerTxn })}
              />
            </View>
            <View style={styles.field}>
              <LimitField
                label="Per month"
                limit={settings?.spendCapMonthly}
                onSave={(spendCapMonthly) => void patchSettings({ spendCapMonthly })}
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
          onPress={() => router.push('/activity')}
        />
        <Row
          icon="library-outline"
          title="What Ruvo knows"
          subtitle="See, edit, export or reset what Ruvo remembers"
          onPress={() => router.push('/knows')}
        />
      </Card>
      <DataExportRow />
    </SettingsPage>
  );
}

function ModeCard({ mode }: { mode: ReviewMode }) {
  const [isExplained, setExplained] = useState(false);
  const { value, label, description } = reviewModeInfo(mode);
  return (
    <Card style={styles.mode}>
      <Segmented
        acts
        label="Approvals"
        value={value}
        options={MODES}
        onChange={(chosen) => void chooseMode(chosen)}
      />
      <View style={styles.line}>
        <Live style={{ flex: 1 }}>
          <Text style={type.small}>{MODE_LINE[value]}</Text>
        </Live>
        <IconButton
          icon="information-circle-outline"
          label="More"
          active={isExplained}
          onPress={() => setExplained(!isExplained)}
        />
      </View>
      {isExplained ? (
        <Animated.View entering={fade()} style={styles.more}>
          <Text style={type.small}>{verbatim(`${tr(label)}: ${tr(description)}`)}</Text>
          <Text style={type.small}>
            Ruvo never reads its own protected secrets or operates the Ruvo app itself, in any mode. You can
            also change this for one chat from the chat screen.
          </Text>
        </Animated.View>
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  mode: { gap: space(2) },
  line: { flexDirection: 'row', alignItems: 'center', gap: space(2) },
  more: { gap: space(2) },
  limits: { gap: space(4) },
  fields: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space(3) },
  field: { flexGrow: 1, flexShrink: 1, flexBasis: 140 },
});
