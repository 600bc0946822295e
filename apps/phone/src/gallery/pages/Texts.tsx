/*
 * Sets the interface's own words beside words that must stay as they were written. Plain strings,
 * trf and trn stand for the first kind, while verbatim marks the second, down to a line that mixes
 * both.
 */
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';
import { trf, trn } from '#/i18n/lookup';

/**
 * Chosen for languages with more plural forms than English. In Arabic these six numbers fall into
 * six classes: zero, one, two, few, many and other. In English 1 takes the first form and the rest
 * take the second.
 */
const COUNTS = [0, 1, 2, 5, 11, 100];

export const Texts = () => (
  <>
    <Specimen title="The interface's own words">
      <Text style={type.heading}>Settings</Text>
      <Text style={type.body}>Discard your changes?</Text>
      <Text style={type.body}>Nobody has translated this.</Text>
      <Text style={type.body}>{trf('Moved to {name}', { name: 'Lisbon' })}</Text>
    </Specimen>
    <Specimen title="Somebody's words, never translated">
      <Text style={type.heading}>{verbatim('Settings')}</Text>
      <Text testID="mixed" style={type.body}>
        Settings {verbatim('or ')}
        <Text style={{ fontWeight: '700' }}>{verbatim('Travel')}</Text>
      </Text>
      <Text selectable style={type.reading}>
        {verbatim('A message runs its own way, whatever the direction of the interface around it.')}
      </Text>
      <Text style={type.mono}>{verbatim('if (None) return True  // Notes')}</Text>
    </Specimen>
    <Specimen title="Counted">
      {COUNTS.map((count) => (
        <Text key={count} style={type.body}>
          {trn(count, 'one:{n} place|other:{n} places')}
        </Text>
      ))}
    </Specimen>
  </>
);
