/*
 * Builds a sample settings page with a header, a large title, switches and rows. The scroll view
 * reports to useScrolled through the spread props, and the header gets the resulting flag, so the
 * two must stay connected for the header to follow the scrolling. The switches work on local
 * state, while the rows lead nowhere.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { IconButton } from '#/design/buttons/IconButton';
import { PageTitle } from '#/design/headers/PageTitle';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { ScrollView } from '#/design/surfaces/scrolling';
import { verbatim } from '#/design/text/verbatim';
import { colors, space } from '#/design/theme';

const open = () => {};
/**
 * These names are the titles, the React keys and the members of the set of switches that are on,
 * so each may occur just once.
 */
const ASKS = ['Paying', 'Sending mail', 'Booking', 'Sharing files', 'Changing your calendar', 'Calling'];

/** Settings, the way that most pushed screens are built. */
export function PushedScreen() {
  const { scrolled, scrollProps } = useScrolled();
  // Starts with the first three switched on: paying, sending mail and booking.
  const [asks, setAsks] = useState(new Set(ASKS.slice(0, 3)));
  // Takes the new position from the switch instead of flipping the old one, so hearing the same
  // position twice changes nothing.
  const toggle = (name: string, on: boolean) => {
    // A copy is needed: React compares state by identity and would skip the render if the same set
    // came back with other contents.
    const next = new Set(asks);
    if (on) next.add(name);
    else next.delete(name);
    setAsks(next);
  };
  return (
    <View style={{ flex: 1 }}>
      <ScreenHeader
        title={verbatim('Approvals')}
        largeTitle
        scrolled={scrolled}
        fallback="/top-level"
        backTestID="back"
        right={<IconButton icon="ellipsis-horizontal" label={verbatim('Options')} color={colors.text} />}
      />
      <ScrollView
        {...scrollProps}
        tabIndex={0}
        testID="settings"
        contentContainerStyle={{ paddingHorizontal: space(4), paddingBottom: space(16) }}
      >
        <PageTitle
          title={verbatim('Approvals')}
          lead={verbatim('Ruvo asks you before it does these things.')}
        />
        <SectionTitle>{verbatim('Always ask before')}</SectionTitle>
        <Card>
          {ASKS.map((name) => (
            <SwitchRow
              key={name}
              title={verbatim(name)}
              value={asks.has(name)}
              onValueChange={(on) => toggle(name, on)}
            />
          ))}
        </Card>
        <SectionTitle>{verbatim('On this phone')}</SectionTitle>
        <Card>
          <Row
            icon="finger-print"
            title={verbatim('Confirm with')}
            value={verbatim('Fingerprint')}
            onPress={open}
          />
          <Row
            icon="time-outline"
            title={verbatim('History')}
            value={verbatim('38 answers')}
            onPress={open}
          />
          <Row icon="trash-outline" title={verbatim('Forget all answers')} danger onPress={open} />
        </Card>
      </ScrollView>
    </View>
  );
}
