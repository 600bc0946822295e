import { colors } from '#/design/theme';
import { Glyph } from './Glyph';

/** Stands at the end of rows and cards that lead to another screen. */
export const Chevron = () => <Glyph name="chevron" size={14} color={colors.placeholder} stroke={2} />;
