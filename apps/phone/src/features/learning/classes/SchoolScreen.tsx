/*
 * Loads the reader's school and shows a skeleton, an error card, an invitation to join a class, or
 * the school itself. loadSchool settles with an object around the school or throws finished words,
 * and useEdu hands these on as data and error. No data means no answer yet, while data with a null
 * school means there is none to show. Error and school are tested apart, so the card can stand
 * above a school that is still on hand.
 */
import { isRefusal } from '@ruvo/client/calls/errors';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { PageTitle } from '#/design/headers/PageTitle';
import { Icon } from '#/design/icons/Icon';
import { useRetries } from '#/design/status/retries';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { Live } from '#/design/text/Live';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';
import { Page } from '#/design/work-kit/Page';
import { edu } from '#/features/learning/edu';
import { useEdu } from '#/features/learning/useEdu';
import { SchoolBody } from './SchoolBody';
import { schoolErrorText } from './school-words';

/** What the administrators of a school see of it. They change it on the web. */
export function SchoolScreen() {
  const { data, error, reload } = useEdu(loadSchool, { refocus: false });
  const school = data?.school;
  // Asks for retries only while a load has failed and there is no school to show. The card's own
  // button follows the same rule.
  useRetries(() => void reload(), !school && error !== null);
  const title = school ? verbatim(school.org.name) : 'School';
  return (
    <Page title={title} fallback="/settings" onRefresh={reload}>
      <PageTitle
        title={title}
        lead={
          data && !school
            ? undefined
            : 'Your school on Ruvo AI: people, classes and the policies that apply to them.'
        }
      />
      <Live style={!error && { position: 'absolute' }}>
        {error ? (
          <Card style={styles.error}>
            <Icon name="alert-circle-outline" size={20} color={colors.dangerText} />
            <View style={styles.texts}>
              <Text style={type.ui}>{error}</Text>
              {school ? null : (
                <Button kind="secondary" size="md" title="Try again" onPress={() => void reload()} />
              )}
            </View>
          </Card>
        ) : null}
      </Live>
      {!data && !error ? <SkeletonRows /> : null}
      {school ? <SchoolBody school={school} /> : null}
      {data && !school ? (
        <Empty
          icon="school-outline"
          title="You're not part of a school yet."
          action={<Button title="Join a class" onPress={() => router.navigate('/learn/join')} />}
        />
      ) : null}
    </Page>
  );
}

/** Null for who has none. Says in its own words why it failed. */
const loadSchool = () =>
  edu.school().then(
    (school) => ({ school }),
    (error) => {
      // Having no school is an answer, not a failure. Settling with null leads to the empty state,
      // whereas throwing here would bring up the error card and its retries.
      if (isRefusal(error, 404)) return { school: null };
      // The screen prints the error as it is, so it has to carry words for the reader by now.
      throw new Error(schoolErrorText(error));
    },
  );

const styles = StyleSheet.create({
  error: { flexDirection: 'row', gap: space(3) },
  texts: { flex: 1, gap: space(3), alignItems: 'flex-start' },
});
