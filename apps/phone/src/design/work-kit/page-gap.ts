import { space } from '#/design/theme';

/** Between the parts of a page. */
export const PAGE_GAP = space(4);
