import { Empty } from '#/design/Empty';

export const EmptyState = Empty;
