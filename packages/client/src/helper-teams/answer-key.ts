/** Names a question of a run, also among the drafts. */
export const answerKey = (runId: string, asked: string | number) => `${runId}/${asked}`;
