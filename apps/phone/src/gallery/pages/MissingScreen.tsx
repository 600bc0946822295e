/*
 * Shows the not-loaded view by itself, with a retry that does nothing.
 */
import { NotLoadedView } from '#/shell/NotLoadedView';

export const MissingScreen = () => <NotLoadedView name="missing" retryFailed={false} onRetry={() => {}} />;
