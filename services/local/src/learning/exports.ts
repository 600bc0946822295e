// Study material and grades as files.

import { toAnkiTsv } from '@ruvo/learning/formats/anki';
import { cardsToCsv, gradesToCsv } from '@ruvo/learning/formats/export-csv';
import { EDU_EXPORT_FORMATS, EDU_EXPORT_KINDS } from '@ruvo/protocol/learning/school-records';
import { z } from 'zod';
import type { App } from '../app';
import { readQuery } from '../read-query';
import { notFound, Refusal } from '../refusal';
import { schoolOf } from './classes';
import { DECK, NOTES } from './material';
import { quizNamed } from './study';

/**
 * Query values arrive as text, so the key is the string 0 or 1, not a boolean. Left out, it is 0
 * and a printed quiz shows no answers. The format has no default.
 */
const Query = z.object({ format: z.enum(EDU_EXPORT_FORMATS), key: z.enum(['0', '1']).default('0') });

/**
 * The ampersand goes first: in the other order, "<" would become "&lt;" and then "&amp;lt;", and
 * readers would see the code instead of the sign.
 */
const escaped = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
const page = (title: string, lines: readonly string[]) =>
  `<!doctype html><meta charset="utf-8"><title>${escaped(title)}</title><h1>${escaped(title)}</h1>${lines
    .map((line) => `<p>${escaped(line)}</p>`)
    .join('')}`;

export function studyExports(app: App) {
  app.get('/v1/edu/export/:kind/:id', (c) => {
    const kind = z.enum(EDU_EXPORT_KINDS).parse(c.req.param('kind'));
    const id = c.req.param('id');
    const { format, key } = readQuery(c, Query);
    const { works } = schoolOf(c.var.account);
    if (kind === 'grades' && format === 'csv') {
      const work = works.get(id);
      if (!work) throw notFound('assignment');
      return c.text(gradesToCsv(work.assignment.questions, work.submissions));
    }
    if (kind === 'deck' && format === 'anki') return c.text(toAnkiTsv(DECK.cards));
    if (kind === 'deck' && format === 'csv') return c.text(cardsToCsv(DECK.cards));
    // The text formats have returned by now, so from here on the answer is a page. Notes as csv,
    // for example, end here with a 400.
    if (format !== 'html') throw new Refusal(400, 'invalid', `format: there is no ${format} of this`);
    if (kind === 'deck')
      return c.html(
        page(
          DECK.title,
          DECK.cards.map((card) => `${card.front_md}: ${card.back_md}`),
        ),
      );
    if (kind === 'notes') return c.html(page(NOTES.title, NOTES.bodyMd.split('\n\n')));
    if (kind === 'feedback') {
      // The id names a submission, not its assignment, so the submissions of all works are
      // searched.
      const all = [...works.values()].flatMap(({ submissions }) => submissions);
      const submission = all.find((known) => known.id === id);
      if (!submission) throw notFound('submission');
      return c.html(
        page(
          submission.studentName,
          (submission.grades ?? []).map(({ feedbackMd }) => feedbackMd),
        ),
      );
    }
    const { title, questions } = quizNamed(id);
    // String joins a list with commas: the answer ['a', 'c'] prints as " (a,c)", and false as "
    // (false)".
    const withKey = key === '1' ? ({ answer }: { answer?: unknown }) => ` (${String(answer)})` : () => '';
    return c.html(
      page(
        title,
        questions.map((question) => question.prompt_md + withKey(question)),
      ),
    );
  });
}
