/*
 * Has a sign-out wipe the report in hand, so that one person's note and picture don't stay for the
 * next.
 */
import { onSignOut } from '#/state/registries';
import { forgetReport } from './open-report';

export const enrolReports = () => onSignOut(() => forgetReport());
