import type { ToolStep } from '@ruvo/client/transcript/turns';

/** Whether the step made something that runs later. */
export function isScheduleCreate({ name, args }: ToolStep): boolean {
  if (name !== 'cronjob_manage')
    return name === 'cronjob' || name === 'schedule' || name === 'automation_create';
  const action = args?.action ?? '';
  return typeof action === 'string' && (action === '' || action.toLowerCase() === 'create');
}
