// The education service. Its calls stand in a file for each topic.

import { captureApi } from './capture-api';
import { classApi } from './class-api';
import { type EduClient, eduCalls } from './edu-calls';
import { gradingApi } from './grading-api';
import { schoolApi } from './school-api';
import { studyApi } from './study-api';

export type EduApi = ReturnType<typeof eduApi>;

export function eduApi(client: EduClient) {
  const calls = eduCalls(client);
  return {
    ...studyApi(calls),
    ...captureApi(calls),
    ...classApi(calls),
    ...gradingApi(calls),
    ...schoolApi(calls),
  };
}
