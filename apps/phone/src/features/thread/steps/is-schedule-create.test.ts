/*
 * Runs isScheduleCreate over tool names and arguments: cronjob_manage counts as creating when its
 * action is missing, null or "create" in any letter case, but not when it is the number 1.
 */
import { expect, test } from 'vitest';
import { isScheduleCreate } from './is-schedule-create';
import { toolStep } from './testing/tool-step';

test.each([
  ['cronjob', null, true],
  ['automation_create', null, true],
  ['cronjob_manage', {}, true],
  ['cronjob_manage', { action: null }, true],
  ['cronjob_manage', { action: 'CREATE' }, true],
  ['cronjob_manage', { action: 'list' }, false],
  ['cronjob_manage', { action: 1 }, false],
  ['mcp_home_cronjob', null, false],
  ['automation_list', null, false],
])('%s with %j: %j', (name, args, creates) => {
  expect(isScheduleCreate(toolStep(name, args))).toBe(creates);
});
