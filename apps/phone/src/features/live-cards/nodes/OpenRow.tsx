/*
 * Passes its props on to NodeRow with a fixed hint and two lines, and looks up a glyph only where
 * an icon is named.
 */
import { toolGlyph } from '#/design/icons/tool-glyphs';
import { lt } from '#/i18n/live-texts';
import { NodeRow } from './NodeRow';

interface OpenRowProps {
  label: string;
  value?: string;
  icon?: string;
  onPress: () => void;
}

/** The row of a card that opens something. */
export const OpenRow = ({ label, value, icon, onPress }: OpenRowProps) => (
  <NodeRow
    glyph={icon === undefined ? undefined : toolGlyph(icon)}
    title={label}
    lines={2}
    value={value}
    hint={lt('opens')}
    onPress={onPress}
  />
);
