/*
 * Shows titles, cards, rows and tiles in the combinations that change how they look: with and
 * without icons, mixed with other content, raised, busy, done and disabled. Each text is a literal
 * passed through verbatim. One piece of state, the switch in the first card, also decides what the
 * mixed card holds, so the two specimens are connected.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { PageTitle } from '#/design/headers/PageTitle';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { Tile } from '#/design/surfaces/Tile';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * Does nothing, but its presence matters: a row or tile given onPress is one that can be pressed,
 * and those without it, such as Version, show the plain form. Within this module the name hides
 * the browser's global open.
 */
const open = () => {};
/**
 * Fills the title, the subtitle and the value of one row at once, so that all three compete for
 * the same width. The last tile has it twice in its subtitle, for text that needs several lines.
 */
const LONG = 'Words that somebody wrote without a thought for the width of a phone';

/**
 * The cards carry testIDs by what they hold: with-icons, without-icons and mixed. Tests can find
 * them by these, so renaming one is more than a change of words.
 */
export function Cards() {
  // Starts as true, so the mixed card opens with its two extra rows. Turning the switch off
  // removes them, and turning it on brings them back, which shows how a card copes when its
  // content changes while it is on screen.
  const [quiet, setQuiet] = useState(true);
  // In the mixed card the two rows sit in a fragment, so Card receives them as a single child, and
  // as null when the switch is off. A card that looks at its children to choose its padding meets
  // a row, a text and one of these two, not a plain list of rows. Keep the fragment if this case
  // is to remain covered.
  return (
    <>
      <Specimen title="Titles" bare>
        <PageTitle
          title={verbatim('Page title')}
          lead={verbatim('What the page is about, in a sentence.')}
          right={<Button title={verbatim('New')} size="sm" icon="add" />}
        />
        <SectionTitle right={<Text style={type.small}>{verbatim('3 of 12')}</Text>}>
          {verbatim('Section title')}
        </SectionTitle>
      </Specimen>
      <Specimen title="Rows with icons" bare>
        <Card testID="with-icons">
          <Row glyph="user" title={verbatim('Account')} value={verbatim('Ana Sousa')} onPress={open} />
          <Row
            icon="notifications-outline"
            title={verbatim('Notifications')}
            subtitle={verbatim('Only what needs you')}
            onPress={open}
          />
          <SwitchRow
            icon="moon-outline"
            title={verbatim('Quiet at night')}
            value={quiet}
            onValueChange={setQuiet}
          />
          <Row icon="log-out-outline" title={verbatim('Sign out')} danger onPress={open} />
        </Card>
      </Specimen>
      <Specimen title="Rows without" bare>
        <Card testID="without-icons">
          <Row title={verbatim('Version')} value={verbatim('1.0.0')} />
          <Row title={verbatim('Language')} value={verbatim('Português (Portugal)')} onPress={open} />
          <Row title={verbatim(LONG)} subtitle={verbatim(LONG)} value={verbatim(LONG)} onPress={open} />
        </Card>
      </Specimen>
      <Specimen title="Rows among other things" bare>
        <Card testID="mixed">
          <Row glyph="folder" title={verbatim('Travel')} onPress={open} />
          <Text style={type.small}>{verbatim('A card that holds more than rows keeps its padding.')}</Text>
          {quiet ? (
            <>
              <Row glyph="file" title={verbatim('Tickets.pdf')} onPress={open} />
              <Row glyph="image" title={verbatim('Tram 28')} onPress={open} />
            </>
          ) : null}
        </Card>
        <Card raised>
          <Text style={type.heading}>{verbatim('Raised')}</Text>
          <Text style={[type.body, { color: colors.textDim }]}>{verbatim('Lies above other surfaces.')}</Text>
        </Card>
      </Specimen>
      <Specimen title="Tiles" bare>
        <Tile
          glyph="plane"
          title={verbatim('Leads on')}
          subtitle={verbatim('To its own page')}
          onPress={open}
        />
        <Tile glyph="bell" title={verbatim('Has news')} dot onPress={open} />
        <Tile glyph="brain" title={verbatim('At work')} busy onPress={open} />
        <Tile glyph="lock" title={verbatim('Done')} subtitle={verbatim('Nothing left')} done onPress={open} />
        <Tile glyph="store" title={verbatim('Not now')} disabled onPress={open} />
        <Tile glyph="clock" title={verbatim(LONG)} subtitle={verbatim(`${LONG}. ${LONG}`)} />
      </Specimen>
    </>
  );
}
