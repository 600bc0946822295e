import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { lt } from '#/i18n/live-texts';
import { look } from './card-look';

/** Stands under a list that doesn't show all of its items. */
export const More = ({ n }: { n: number }) =>
  n > 0 ? <Text style={[look.detail, { marginTop: space(2) }]}>{verbatim(lt('more', { n }))}</Text> : null;
