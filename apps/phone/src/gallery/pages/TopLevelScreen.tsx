/*
 * Builds a whole top-level screen from the design parts: a header, a scrolling page with a large
 * title, tiles, cards of rows and a closing line. The scroll view reports through scrollProps, and
 * the header reads the resulting scrolled flag. All content is fixed, and presses and refreshes do
 * nothing.
 */
import { View } from 'react-native';
import { PageTitle } from '#/design/headers/PageTitle';
import { TabHeader } from '#/design/headers/TabHeader';
import { useScrolled } from '#/design/headers/useScrolled';
import { BrandTile } from '#/design/logos/BrandTile';
import { Stagger } from '#/design/motion/Stagger';
import { Badge } from '#/design/status/Badge';
import { Dot } from '#/design/status/Dot';
import { Pill } from '#/design/status/Pill';
import { Refresh } from '#/design/status/Refresh';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Tile } from '#/design/surfaces/Tile';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, space, type } from '#/design/theme';

/**
 * One empty handler for the tiles and rows, so they get an onPress as they would in the app but
 * lead nowhere.
 */
const open = () => {};
/**
 * Resolves at once, so pulling to refresh has no work to wait for.
 */
const load = async () => {};

/**
 * Title and subtitle are taken out and wrapped in verbatim; whatever else an entry holds is spread
 * onto Tile as props, so a field added here reaches the tile. Each entry sets a different one of
 * dot, busy and done, to show those states next to each other. The title is the key and must stay
 * unique.
 */
const TILES = [
  { glyph: 'plane', title: 'Lisbon in May', subtitle: 'Three flights under €200', dot: true },
  { glyph: 'receipt', title: 'Expenses for March', subtitle: 'Sorting 42 receipts', busy: true },
  { glyph: 'mail', title: 'Morning mail', subtitle: 'Answered, nothing left for you', done: true },
] as const;

/**
 * The on flag picks both the tone and the label of the pill: true gives 'ok' with 'Connected',
 * false gives 'warn' with 'Sign in'. The since text is shown as it stands, so it may hold a time
 * or, as in the last entry, a request.
 */
const SERVICES = [
  { id: 'gmail', name: 'Gmail', since: '2 minutes ago', on: true },
  { id: 'slack', name: 'Slack', since: 'Yesterday', on: true },
  { id: 'spotify', name: 'Spotify', since: 'Asked to sign in again', on: false },
];

/** A screen as the app's features build them. */
export function TopLevelScreen() {
  // The two belong together: scrollProps must go on the ScrollView for scrolled to follow it. They
  // are spread first there, so a prop written after them replaces one of the same name.
  const { scrolled, scrollProps } = useScrolled();
  return (
    <View style={{ flex: 1 }}>
      <TabHeader title={verbatim('Today')} scrolled={scrolled} />
      <ScrollView
        {...scrollProps}
        tabIndex={0}
        testID="today"
        refreshControl={<Refresh onRefresh={load} />}
        contentContainerStyle={{ paddingHorizontal: space(4), paddingBottom: space(16) }}
      >
        <PageTitle
          title={verbatim('Today')}
          lead={verbatim('Two things are done, one needs a word from you.')}
        />
        <View style={{ gap: space(2), marginTop: space(3) }}>
          {TILES.map(({ title, subtitle, ...tile }, i) => (
            <Stagger key={title} i={i}>
              <Tile {...tile} title={verbatim(title)} subtitle={verbatim(subtitle)} onPress={open} />
            </Stagger>
          ))}
        </View>
        <SectionTitle right={<Badge n={2} />}>{verbatim('Needs you')}</SectionTitle>
        <Card>
          <Row
            glyph="card"
            title={verbatim('Pay the hotel')}
            subtitle={verbatim('Two nights in Alfama')}
            value={verbatim('€ 218.00')}
            onPress={open}
          />
          <Row
            glyph="calendar"
            title={verbatim('Move the dentist to Friday')}
            subtitle={verbatim('The practice offers 9:30 or 16:00')}
            onPress={open}
          />
        </Card>
        <SectionTitle>{verbatim('Connections')}</SectionTitle>
        <Card>
          {SERVICES.map(({ id, name, since, on }) => (
            <Row
              key={id}
              title={verbatim(name)}
              subtitle={verbatim(since)}
              onPress={open}
              right={<Pill tone={on ? 'ok' : 'warn'} label={verbatim(on ? 'Connected' : 'Sign in')} />}
            />
          ))}
        </Card>
        <SectionTitle>{verbatim('Notes')}</SectionTitle>
        <Card>
          <View style={{ flexDirection: 'row', alignItems: 'center', gap: space(3) }}>
            <BrandTile id="notion" />
            <Text style={[type.body, { flex: 1 }]}>
              {verbatim('The packing list is in your travel notes, with the weather of next week.')}
            </Text>
            <Dot tone="accent" />
          </View>
        </Card>
        <Text style={[type.caption, { marginTop: space(4), textAlign: 'center', color: colors.textFaint }]}>
          {verbatim('Up to date')}
        </Text>
      </ScrollView>
    </View>
  );
}
