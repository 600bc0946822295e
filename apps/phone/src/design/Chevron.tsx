import { Glyph } from './Glyph';
import { colors } from './theme';

/** Ends whatever leads on to another screen. */
export const Chevron = () => <Glyph name="chevron" size={14} color={colors.placeholder} stroke={2} />;
