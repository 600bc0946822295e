import { type StepInput, step } from './steps';

/** A questionnaire comes in, is answered and reviewed, and the last step sends it off. */
export const questionnaireNodes = (trigger: Record<string, unknown>, last: StepInput): StepInput[] => [
  step('trigger', 'trigger', trigger, 'extract'),
  step('extract', 'transform', { op: 'extract_questions', from: 'trigger.attachments' }, 'answer'),
  step(
    'answer',
    'fetch',
    { source: 'knowledge.answer_rows', rows: 'extract.questions', preferVerified: true },
    'fill',
  ),
  step(
    'fill',
    'transform',
    { op: 'fill_questionnaire', files: 'extract.files', answers: 'answer.answers' },
    'has_gaps',
  ),
  step('has_gaps', 'condition', { if: 'answer.counts.gap > 0' }, 'open_gaps', 'summary'),
  step('open_gaps', 'tool', { tool: 'open_gaps', answers: 'answer.answers' }, 'notify_gaps'),
  step(
    'notify_gaps',
    'notify',
    {
      channel: 'email',
      to: '{{open_gaps.assignees}}',
      subject: 'A few security questions need your answer',
      body: '{{open_gaps.text}}',
    },
    'summary',
  ),
  step(
    'summary',
    'transform',
    { op: 'questionnaire_summary', answers: 'answer.answers', gaps: 'open_gaps.gaps' },
    'review',
  ),
  step(
    'review',
    'approval',
    { approver: 'owner', show: ['summary.text', 'fill.files'], expiresHours: 72 },
    last.id,
  ),
  last,
];
