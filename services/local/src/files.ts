// The file service: records, contents, and what stands for them in small.

import { fileMatchesQuery } from '@ruvo/client/files/file-search';
import { FILES_EDGE_PATH } from '@ruvo/protocol/files/file-paths';
import { z } from 'zod';
import type { App } from './app';
import { readBody } from './read-body';
import { notFound } from './refusal';
import { fileIn, filesOf, sendFile, storeFile } from './stored-files';

const PAGE_SIZE = 50;

export function files(app: App) {
  app.post(FILES_EDGE_PATH, async (c) => {
    // The body is nothing but the file's bytes, so what describes them comes in the query.
    const { name = 'file', mime, sessionId } = c.req.query();
    const bytes = new Uint8Array(await c.req.arrayBuffer());
    return c.json(storeFile(c.var.account, bytes, { name, mime, sessionId }));
  });

  app.get(FILES_EDGE_PATH, (c) => {
    const { session, direction, q, kind, before, beforeId, limit = PAGE_SIZE } = c.req.query();
    // The map gives files in the order they were added; reversing the copy puts the newest first.
    const found = [...filesOf(c.var.account).values()]
      .reverse()
      .filter(
        ({ info, sessionId, isDeleted }) =>
          !isDeleted &&
          (!session || session === sessionId) &&
          (!direction || direction === info.direction) &&
          (!kind || kind.split(',').includes(info.kind)) &&
          (!before || info.createdAt <= before) &&
          fileMatchesQuery(info.name, info.kind, q ?? ''),
      );
    // The cursor is the last file of the page before. The filter keeps files created at the same
    // moment as it, and this skips up to and including it. Without a match findIndex gives -1, so
    // the page starts at 0.
    const from = found.findIndex(({ info }) => info.id === beforeId) + 1;
    // With 120 files of different times, the first page has 50. The second request finds 71,
    // starts at 1 and ends at 51, so there are more. The third finds 21, takes the last 20 and
    // reports no more.
    const page = found.slice(from, from + Number(limit));
    return c.json({ files: page.map(({ info }) => info), more: found.length > from + page.length });
  });

  app.post(`${FILES_EDGE_PATH}/resolve`, async (c) => {
    const { path } = await readBody(c, z.object({ path: z.string() }));
    // Where several records share a path, the one added last answers.
    const file = [...filesOf(c.var.account).values()].findLast(({ info }) => info.path === path);
    if (!file) throw notFound('file');
    return c.json(file.info);
  });

  const one = `${FILES_EDGE_PATH}/:id`;
  app.get(`${one}/meta`, (c) => c.json(fileIn(c).info));
  app.get(`${one}/thumb`, (c) => {
    const { thumb } = fileIn(c);
    if (!thumb) throw notFound('picture of this file');
    return c.body(thumb, 200, { 'content-type': 'image/png' });
  });
  // Every picture is as wide as it is, and every document its own preview.
  for (const form of ['/img', '/preview', '']) app.get(one + form, (c) => sendFile(c, fileIn(c)));

  app.delete(one, (c) => {
    // Only a flag: record and contents stay in the map, so that restore can bring them back.
    fileIn(c).isDeleted = true;
    return c.json({});
  });
  app.post(`${one}/restore`, (c) => {
    // Looks in the map itself, where a deleted file is still found. Restoring one that was not
    // deleted changes nothing.
    const file = filesOf(c.var.account).get(c.req.param('id'));
    if (!file) throw notFound('file');
    file.isDeleted = false;
    return c.json(file.info);
  });
}
