/*
 * Draws the root list of the settings: cards of rows that lead to pages, open a web page or start
 * a report, with the sign-out card and the app version at the end. The screen keeps no data of its
 * own; it reads the signed-in email from the account store. Pulling down reloads the account and
 * the organization together, and the promise given to Refresh resolves once both are done, or
 * rejects as soon as one of them fails.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { PageTitle } from '#/design/headers/PageTitle';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { Refresh } from '#/design/status/Refresh';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { openWhatRuvoCanDo } from '#/features/onboarding/tips-seen';
import { openReport } from '#/features/reports/open-report';
import { refreshOrg } from '#/features/work/work-store';
import { PRIVACY_URL, TERMS_URL } from '#/i18n/legal';
import { about } from '#/platform/about';
import { openWebPage } from '#/platform/web-page';
import { useStore } from '#/state/account/account-store';
import { refreshMe } from '#/state/lifecycle/account-loads';
import { SignOutCard } from './SignOutCard';

/**
 * Returns a press handler instead of navigating at once, so open('/settings/usage') can be written
 * straight into onPress while the row is drawn. Calling router.navigate there directly would move
 * away during rendering. The Href type lets the compiler check each place.
 */
const open = (place: Href) => () => router.navigate(place);

/** What people can decide about their assistant, and where they find help. */
export function Settings() {
  // The two halves belong together: scrollProps goes on the ScrollView that is being watched, and
  // scrolled tells the TabHeader above it what came of that. They have to come from the same call,
  // or the header would follow another scroller.
  const { scrolled, scrollProps } = useScrolled();
  // Selecting just the email keeps this screen from rendering again when another part of the user
  // changes. It is undefined while there is no user, and then the Account row has no subtitle at
  // all rather than an empty one.
  const email = useStore((state) => state.user?.email);
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title="Settings" scrolled={scrolled} />
      <ScrollView
        {...scrollProps}
        refreshControl={<Refresh onRefresh={() => Promise.all([refreshMe(), refreshOrg()])} />}
        contentContainerStyle={styles.page}
      >
        <PageTitle title="Settings" />
        <SectionTitle>You</SectionTitle>
        <Card>
          <Row
            icon="person-outline"
            title="Account"
            subtitle={email === undefined ? undefined : verbatim(email)}
            onPress={open('/settings/account')}
          />
          <Row
            icon="speedometer-outline"
            title="Usage"
            subtitle="Today's AI allowance"
            onPress={open('/settings/usage')}
          />
          <Row icon="color-palette-outline" title="Appearance" onPress={open('/settings/appearance')} />
          <Row icon="notifications-outline" title="Notifications" onPress={open('/settings/notifications')} />
        </Card>
        <SectionTitle>Ruvo can use</SectionTitle>
        <Card>
          <Row
            icon="git-network-outline"
            title="Connections"
            subtitle="Google, Outlook, apps Ruvo can use"
            onPress={open('/connections')}
          />
          <Row
            icon="calendar-outline"
            title="Calendar"
            subtitle="Calendars, week start, working hours, reminders"
            onPress={open('/calendar-settings')}
          />
          <Row
            icon="flash-outline"
            title="Automations"
            subtitle="Scheduled and conditional tasks"
            onPress={open('/automations')}
          />
        </Card>
        <SectionTitle>Safety and devices</SectionTitle>
        <Card>
          <Row
            icon="shield-checkmark-outline"
            title="Approvals"
            subtitle="When Ruvo asks, spending limits, privacy"
            onPress={open('/settings/approvals')}
          />
          <Row
            icon="key-outline"
            title="Saved credentials"
            subtitle="Logins and keys Ruvo can use"
            onPress={open('/settings/credentials')}
          />
          <Row
            icon="laptop-outline"
            title="Devices"
            subtitle="Ruvo, computers, signed-in devices"
            onPress={open('/settings/devices')}
          />
        </Card>
        <SectionTitle>Help</SectionTitle>
        <Card>
          <Row icon="sparkles-outline" title="What Ruvo can do" onPress={openWhatRuvoCanDo} />
          <Row icon="bug-outline" title="Report a problem" onPress={() => void openReport('/settings')} />
          <Row icon="document-text-outline" title="Terms" onPress={() => void openWebPage(TERMS_URL)} />
          <Row
            icon="lock-closed-outline"
            title="Privacy Policy"
            onPress={() => void openWebPage(PRIVACY_URL)}
          />
        </Card>
        <SignOutCard />
        <Text style={styles.version}>{verbatim(`Ruvo ${about.appVersion}`)}</Text>
      </ScrollView>
    </View>
  );
}

/**
 * The colour is read inside the callback, when themed runs it, and not once while the module loads
 * as a bare StyleSheet.create would do. Styles that use colors belong in here; those made of
 * spacing alone, as on other settings pages, can do without.
 */
const styles = themed(() =>
  StyleSheet.create({
    page: { paddingHorizontal: space(4), paddingBottom: space(16) },
    version: { ...type.caption, color: colors.textFaint, textAlign: 'center', marginTop: space(6) },
  }),
);
