// All calls of an organization. They stand in a file for each topic.

import { recordOf } from '@ruvo/protocol/values/json-record';
import type { ApiRequest } from '../client-options';
import { governanceApi } from './governance-api';
import { knowledgeApi } from './knowledge-api';
import { orgApi } from './org-api';
import { type OrgCalls, orgCalls } from './org-calls';
import { teammatesApi } from './teammates-api';
import { workflowsApi } from './workflows-api';

/** None is missing. */
export const PENDING_WORK_METHODS: readonly string[] = [];

/** Whether an answer only says what would have happened. */
export const isDryRun = (answer: unknown) => recordOf(answer).dryRun === true;

export type WorkApi = ReturnType<typeof createWorkApi>;

export function createWorkApi(api: ApiRequest, download: OrgCalls['download']) {
  const calls = orgCalls(api, download);
  return {
    ...orgApi(calls),
    ...knowledgeApi(calls),
    ...teammatesApi(calls),
    ...workflowsApi(calls),
    ...governanceApi(calls),
  };
}
