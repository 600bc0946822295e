import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Toggle } from '#/design/fields/Toggle';
import { PageTitle } from '#/design/headers/PageTitle';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { ScrollView } from '#/design/surfaces/scrolling';
import { space } from '#/design/theme';
import { openWhatRuvoCanDo } from '#/features/onboarding/tips-seen';
import { openReport } from '#/features/reports/open-report';
import { setShakePref, useShakePref } from '#/features/reports/shake-pref';
import { PRIVACY_URL, TERMS_URL } from '#/i18n/legal';
import { CAN_FEEL_SHAKES } from '#/platform/acceleration';
import { openWebPage } from '#/platform/web-page';
import { SignOutCard } from './SignOutCard';

/** What people can decide about their assistant, and where they find help. */
export function Settings() {
  const { scrolled, scrollProps } = useScrolled();
  const shakes = useShakePref();
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title="Settings" scrolled={scrolled} />
      <ScrollView {...scrollProps} contentContainerStyle={styles.page}>
        <PageTitle title="Settings" />
        <SectionTitle>Safety and devices</SectionTitle>
        <Card>
          <Row
            icon="laptop-outline"
            title="Computers"
            subtitle="Your Mac or PC, and what Ruvo may do there"
            onPress={() => router.push('/computers')}
          />
        </Card>
        <SectionTitle>Help</SectionTitle>
        <Card>
          <Row icon="sparkles-outline" title="What Ruvo can do" onPress={openWhatRuvoCanDo} />
          <Row icon="bug-outline" title="Report a problem" onPress={() => void openReport('/settings')} />
          {CAN_FEEL_SHAKES ? (
            <Row
              icon="phone-portrait-outline"
              title="Shake to report"
              subtitle="Shake your phone anywhere to report a problem"
              right={<Toggle label="Shake to report" value={shakes} onValueChange={setShakePref} />}
            />
          ) : null}
          <Row icon="document-text-outline" title="Terms" onPress={() => void openWebPage(TERMS_URL)} />
          <Row
            icon="lock-closed-outline"
            title="Privacy Policy"
            onPress={() => void openWebPage(PRIVACY_URL)}
          />
        </Card>
        <SignOutCard />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { paddingHorizontal: space(4), paddingBottom: space(16) },
});
