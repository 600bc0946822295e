/*
 * Lines up the small signs of state: pills, dots, badges, check marks and icon tiles, in their
 * tones and sizes. The lists at the top supply the variants that differ in one value, and the odd
 * cases are written out in Status. Nothing here holds state.
 */
import { CheckMark } from '#/design/icons/CheckMark';
import { IconTile } from '#/design/icons/IconTile';
import { Badge } from '#/design/status/Badge';
import { Dot } from '#/design/status/Dot';
import { Pill, type Tone } from '#/design/status/Pill';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * The const assertion keeps each tone a literal type; without it the tones would widen to string
 * and Pill would not accept them.
 */
const PILLS = [
  ['ok', 'Connected'],
  ['warn', 'Needs you'],
  ['bad', 'Failed'],
  ['accent', 'New'],
  ['busy', 'Syncing'],
  ['dim', 'Draft'],
] as const;
/** As a server may send it one day. */
const UNKNOWN = 'constructor' as Tone;
const DOTS = ['on', 'warn', 'bad', 'accent', 'off'] as const;
/**
 * Keys of the theme's colours, looked up while rendering.
 */
const TILE_COLORS = ['text', 'textDim', 'successText', 'warnText', 'dangerText'] as const;

/**
 * The unknown tone is a telling one: every ordinary object inherits a property called constructor,
 * so a plain lookup in a table of tones finds a function where a missing key would give undefined.
 */
export const Status = () => (
  <>
    <Specimen title="Pills" across>
      {PILLS.map(([tone, label]) => (
        <Pill key={tone} tone={tone} label={verbatim(label)} />
      ))}
      <Pill tone="dim" icon="time-outline" label={verbatim('Tomorrow')} />
      <Pill tone="accent" icon="sparkles" label={verbatim('Suggested')} />
      <Pill tone={UNKNOWN} label={verbatim('Unheard of')} />
      <Pill label={verbatim('A word that turned into a long and winding sentence about it')} />
    </Specimen>
    <Specimen title="Dots" across>
      {DOTS.map((tone) => (
        <Dot key={tone} tone={tone} />
      ))}
      {DOTS.map((tone) => (
        <Dot key={tone} tone={tone} size={6} />
      ))}
    </Specimen>
    <Specimen title="Badges and a check mark" across>
      {[0, 1, 12, 99, 100].map((n) => (
        <Badge key={n} n={n} />
      ))}
      <CheckMark />
      <CheckMark size={24} delay={300} />
    </Specimen>
    <Specimen title="Icon tiles" across>
      {[24, 32, 44].map((size) => (
        <IconTile key={size} glyph="calendar" size={size} />
      ))}
      {TILE_COLORS.map((color) => (
        <IconTile key={color} icon="flash" color={colors[color]} />
      ))}
      <IconTile />
    </Specimen>
  </>
);
