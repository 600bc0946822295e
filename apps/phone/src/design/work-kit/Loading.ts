/*
 * Gives `SkeletonRows` a second name within the work kit, with the same props.
 */
import { SkeletonRows } from '#/design/status/SkeletonRows';

export const Loading = SkeletonRows;
