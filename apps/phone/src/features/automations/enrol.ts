/*
 * Clears the list of forms being saved at sign-out.
 */
import { onSignOut } from '#/state/registries';
import { resetSaving } from './editor/form-edits';

export const enrolAutomations = () => onSignOut(resetSaving);
