/*
 * Offers an account's memory, its review and its skills over HTTP. A request's body is checked
 * against a schema, then the handler calls the account's own object, and many handlers answer with
 * the state after the change, so the client needn't ask again. The rules about topics and facts
 * are in Memory and the review, whose refusals are thrown through the handlers. The world is
 * passed in only for the pause in a review.
 */
import { z } from 'zod';
import type { App, Call } from '../app';
import { readBody } from '../read-body';
import type { World } from '../world';
import { memoryOf } from './memory';
import { reviewOf } from './review';
import { skillsOf } from './skills';

const MEMORY = '/u/ostrel-cloud/memory';
const SKILLS = '/u/ostrel-cloud/skills';

/**
 * An empty path is refused here already, in each body that builds on this schema.
 */
const Path = z.object({ path: z.string().min(1) });
const Fact = Path.extend({ text: z.string().min(1) });
const Move = Path.extend({ to_path: z.string().min(1) });
const Id = z.object({ id: z.string() });
const Ids = z.array(z.string());

/**
 * Loose, so that a date and other fields of a fact survive the check. A plain object schema would
 * drop them, and the import would lose them.
 */
const KeptFact = z.looseObject({ text: z.string() });
/**
 * Matches what Memory.exported gives, so a JSON export can be brought in again.
 */
const Export = z.object({
  topics: z.array(
    z.object({ path: z.string(), summary: z.string().optional(), facts: z.array(KeptFact) }),
    'This is no memory export.',
  ),
});

const pathIn = (c: Call) => c.req.query('path') ?? '';

export function memory(app: App, world: World) {
  const of = (c: Call) => memoryOf(c.var.account);
  // Reads the topic anew, so after a change the client gets its present state.
  const answerNode = (c: Call, path: string) => c.json({ node: of(c).node(path) });

  app.get(MEMORY, (c) => c.json(of(c).overview));
  app.get(`${MEMORY}/node`, (c) => answerNode(c, pathIn(c)));
  app.patch(`${MEMORY}/node`, async (c) => {
    const { path, summary } = await readBody(c, Path.extend({ summary: z.string() }));
    of(c).summarize(path, summary);
    return answerNode(c, path);
  });
  app.delete(`${MEMORY}/node`, (c) => {
    of(c).forget(pathIn(c));
    return c.json({});
  });
  app.get(`${MEMORY}/search`, (c) => c.json({ results: of(c).search(c.req.query('q') ?? '') }));

  app.post(`${MEMORY}/fact`, async (c) => {
    const { path, text } = await readBody(c, Fact);
    of(c).write(path, text);
    return answerNode(c, path);
  });
  app.patch(`${MEMORY}/fact`, async (c) => {
    const { path, text, new_text } = await readBody(c, Fact.extend({ new_text: z.string().min(1) }));
    // The stored fact is changed in place, so its date, source and other marks stay.
    of(c).find(path, text).text = new_text;
    return answerNode(c, path);
  });
  app.delete(`${MEMORY}/fact`, async (c) => {
    const { path, text } = await readBody(c, Fact);
    of(c).take(path, text);
    // Works after the last fact too, since take leaves the topic in place.
    return answerNode(c, path);
  });
  app.patch(`${MEMORY}/fact/meta`, async (c) => {
    const sensitivity = z.enum(['normal', 'personal', 'sensitive']).optional();
    const given = await readBody(c, Fact.extend({ sensitivity, keep: z.boolean().optional() }));
    const fact = of(c).find(given.path, given.text);
    if (given.sensitivity) fact.sensitivity = given.sensitivity;
    // Keeping a fact takes its tier away, and not keeping it makes it short. When the client says
    // nothing about it, the tier stays.
    if (given.keep !== undefined) fact.tier = given.keep ? undefined : 'short';
    // These come last, so that they win: a sensitive fact has neither tier nor end, even if the
    // same request made it short.
    if (fact.sensitivity === 'sensitive' || given.keep) delete fact.until;
    if (fact.sensitivity === 'sensitive') delete fact.tier;
    return answerNode(c, given.path);
  });
  app.post(`${MEMORY}/fact/move`, async (c) => {
    const { path, text, to_path } = await readBody(c, Move.extend({ text: z.string() }));
    // The take runs before the add, so a missing fact is refused before a new topic can be made.
    // If the target already has the text, its own fact stays and the moved one is dropped.
    of(c).add(to_path, of(c).take(path, text));
    return c.json({});
  });
  app.post(`${MEMORY}/move`, async (c) => {
    const { path, to_path } = await readBody(c, Move);
    of(c).move(path, to_path);
    return c.json({});
  });
  app.post(`${MEMORY}/merge`, async (c) => {
    const { path, into } = await readBody(c, Path.extend({ into: z.string().min(1) }));
    // Only here for its refusal: a merge needs a topic that exists, while a move would make a new
    // one.
    of(c).node(into);
    of(c).move(path, into);
    return c.json({});
  });

  const answerArchive = (c: Call) => c.json({ archived: of(c).archived });
  app.get(`${MEMORY}/archive`, answerArchive);
  app.delete(`${MEMORY}/archive`, async (c) => {
    of(c).takeArchived((await readBody(c, Id)).id);
    return answerArchive(c);
  });
  app.post(`${MEMORY}/archive/restore`, async (c) => {
    // The text and date go back, without the reason for archiving. A fact without a path goes to
    // the topic "other".
    const { text, path = 'other', date } = of(c).takeArchived((await readBody(c, Id)).id);
    of(c).add(path, { text, date });
    return answerArchive(c);
  });

  app.get(`${MEMORY}/export`, (c) => {
    const { exported, asText } = of(c);
    // Any other format, or none, gives Markdown text.
    const isJson = c.req.query('format') === 'json';
    c.header('content-disposition', `attachment; filename="memory.${isJson ? 'json' : 'md'}"`);
    return isJson ? c.json(exported) : c.text(asText);
  });
  app.post(`${MEMORY}/import`, async (c) => {
    const { topics } = await readBody(c, Export);
    return c.json({ facts: of(c).bring(topics), skills: 0 });
  });

  app.post(`${MEMORY}/reset`, async (c) => {
    const scope = z.enum(['memory', 'memory+skills']);
    // The literal makes the client spell out its intent: a body without it is refused before
    // anything is reset.
    const given = await readBody(c, z.object({ scope, confirm: z.literal('RESET') }));
    of(c).reset();
    if (given.scope === 'memory+skills') skillsOf(c.var.account).reset();
    return c.json({});
  });
  app.post(`${MEMORY}/reset/undo`, async (c) => {
    // Throws when the id isn't that of the last reset, so the skills are left alone in that case.
    of(c).undoReset((await readBody(c, Id)).id);
    skillsOf(c.var.account).undoReset();
    return c.json({});
  });

  const review = (c: Call) => reviewOf(c.var.account);
  const answerReview = (c: Call) => c.json(review(c).status);
  app.get(`${MEMORY}/review`, answerReview);
  app.post(`${MEMORY}/review`, (c) => {
    // Not awaited, so the client doesn't wait for the reading. Start runs up to its pause before
    // it returns, so the status below already says that it is running. The empty catch keeps a
    // failure from becoming an unhandled rejection.
    void review(c)
      .start(world)
      .catch(() => {});
    return answerReview(c);
  });
  app.post(`${MEMORY}/review/apply`, async (c) => {
    const { approve, dismiss } = await readBody(c, z.object({ approve: Ids, dismiss: Ids }));
    review(c).apply(approve, dismiss);
    return answerReview(c);
  });
  app.post(`${MEMORY}/review/snooze`, async (c) => {
    review(c).snooze((await readBody(c, z.object({ days: z.int().min(1) }))).days);
    return answerReview(c);
  });
  app.post(`${MEMORY}/review/swap`, async (c) => {
    review(c).swap((await readBody(c, Id)).id);
    return answerReview(c);
  });
}

export function skills(app: App) {
  const of = (c: Call) => skillsOf(c.var.account);

  app.get(`${SKILLS}/tree`, (c) => c.json(of(c).overview));
  app.get(`${SKILLS}/leaf`, (c) => c.json({ leaf: of(c).find(pathIn(c)) }));
  app.patch(`${SKILLS}/leaf`, async (c) => {
    const { path, body } = await readBody(c, Path.extend({ body: z.string() }));
    // Object.assign writes to the object that it is given and returns the same one, so the change
    // and the answer are one step.
    return c.json({ leaf: Object.assign(of(c).learned(path), { body }) });
  });
  app.delete(`${SKILLS}/leaf`, (c) => {
    of(c).forget(pathIn(c));
    return c.json({});
  });
  app.post(`${SKILLS}/move`, async (c) => {
    const { path, to_path } = await readBody(c, Move);
    of(c).move(path, to_path);
    return c.json({});
  });
  app.post(`${SKILLS}/revert`, async (c) => c.json({ leaf: of(c).revert((await readBody(c, Path)).path) }));
  app.post(`${SKILLS}/lock`, async (c) => {
    const { path, locked } = await readBody(c, Path.extend({ locked: z.boolean() }));
    return c.json({ leaf: Object.assign(of(c).find(path), { locked }) });
  });
}
