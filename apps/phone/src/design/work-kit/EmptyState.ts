/*
 * Gives `Empty` a second name within the work kit, with the same props and behaviour.
 */
import { Empty } from '#/design/surfaces/Empty';

export const EmptyState = Empty;
