import { SkeletonRows } from '#/design/SkeletonRows';

export const Loading = SkeletonRows;
