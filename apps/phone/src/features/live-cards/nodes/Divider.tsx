/*
 * Draws a separator that runs the full width, without an indent.
 */
import { Separator } from '#/design/surfaces/Card';

export const Divider = () => <Separator indented={false} />;
