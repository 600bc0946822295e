/*
 * Runs the file cache, and the search for named files that rests on it, against a made-up server
 * and disk, and counts what reaches either of them. The lookups live in maps that belong to the
 * module and outlast a test, so each test begins an account and wipes the files afterwards.
 * Failures are set for one call only, so that the next call shows whether a lookup is made again.
 */
import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Download, StoredCopy } from '#/platform/stored-copy';
import { beginAccount, endAccount } from '#/state/account/account-signal';
import { keepNamed } from '#/state/named-files';
import { cachedFile, fileMeta, knownFile, knownMeta, resolveMedia, wipeFiles } from './file-cache';
import { findNamed } from './named-file';

/**
 * `vi.mock` is moved above the imports, so what its factories return must be hoisted as well.
 */
const { server, disk } = vi.hoisted(() => ({
  server: {
    fileMeta: vi.fn<(id: string) => Promise<FileInfo>>(),
    resolveFile: vi.fn<(path: string) => Promise<FileInfo>>(),
    authHeaders: async () => ({ authorization: 'Bearer token' }),
    refresh: vi.fn(async () => {}),
    fileUrl: (id: string, { thumb = false } = {}) => `https://edge.example/${id}${thumb ? '/thumb' : ''}`,
  },
  disk: {
    findCopy: vi.fn<(copy: StoredCopy) => string | null>(),
    download: vi.fn<(download: Download) => Promise<string>>(),
    deleteCopies: vi.fn(async () => {}),
  },
}));

vi.mock('#/state/connection/ostrel', () => ({ ostrel: server }));
vi.mock('#/platform/stored-copies', () => disk);

/**
 * The name holds a way out of its folder on purpose. The copy is expected as `_plan.pdf`, so the
 * slash must not reach the disk.
 */
const PLAN: FileInfo = { id: 'f_plan', name: '../plan.pdf', mime: 'application/pdf', size: 9, kind: 'pdf' };

beforeEach(() => {
  beginAccount();
  server.fileMeta.mockResolvedValue(PLAN);
  server.resolveFile.mockResolvedValue(PLAN);
  disk.findCopy.mockReturnValue(null);
  // The address repeats folder and name, so that a test can see what became of both.
  disk.download.mockImplementation(async ({ folder, name }) => `file:///${folder}/${name}`);
});

afterEach(async () => {
  // Goes before the mocks are cleared, because it calls `deleteCopies` itself and that call would
  // count in the next test.
  await wipeFiles();
  vi.clearAllMocks();
});

test('what several views want at once is asked for once', async () => {
  const uri = await Promise.all([
    cachedFile(PLAN.id),
    cachedFile(PLAN.id),
    cachedFile(PLAN.id, { name: 'b' }),
  ]);
  // The third caller gives another name and still gets the first one's copy, because the key is
  // the id alone.
  expect(uri).toEqual(Array(3).fill('file:///f_plan/_plan.pdf'));
  // The small picture has a key of its own, `f_plan:thumb`, hence a second download. Its name on
  // the disk is fixed, so the server isn't asked for one.
  await cachedFile(PLAN.id, { thumb: true });
  expect(disk.download.mock.calls.map(([{ url }]) => url)).toEqual([
    'https://edge.example/f_plan',
    'https://edge.example/f_plan/thumb',
  ]);
  expect(server.fileMeta).toHaveBeenCalledOnce();
});

test('a resolved path needs no second look, and a failed lookup is made again', async () => {
  server.resolveFile.mockRejectedValueOnce(new Error('lost'));
  await expect(resolveMedia('/out/plan.pdf')).rejects.toThrow('lost');
  await resolveMedia('/out/plan.pdf');
  // `resolveMedia` also puts what it finds under the file's id, so this is answered without the
  // server.
  expect(await fileMeta(PLAN.id)).toEqual(PLAN);
  expect(server.fileMeta).not.toHaveBeenCalled();
});

test('a path that a newer answer names is looked up anew', async () => {
  const corrected = { ...PLAN, id: 'f_corrected', size: 12 };
  expect(await resolveMedia('/out/plan.pdf', 'first')).toEqual(PLAN);
  server.resolveFile.mockResolvedValue(corrected);
  expect(await resolveMedia('/out/plan.pdf', 'second')).toEqual(corrected);
  // The key is the answer followed by the path. `first/out/plan.pdf` still holds the old file
  // after `second/out/plan.pdf` was looked up, which makes two requests for three calls.
  expect(await resolveMedia('/out/plan.pdf', 'first')).toEqual(PLAN);
  expect(server.resolveFile).toHaveBeenCalledTimes(2);
});

test('an answer keeps its file until that is gone, and not only out of reach', async () => {
  const find = () => findNamed('/out/plan.pdf', 'old');
  keepNamed('/out/plan.pdf', 'old', 'f_old');
  // Only a 404 lets `findNamed` resolve the path anew. Any other error is thrown, or a moment
  // without network could put another file in place of the kept one.
  server.fileMeta.mockRejectedValueOnce(new TypeError('Network request failed'));
  await expect(find()).rejects.toThrow('Network');
  const old = { ...PLAN, id: 'f_old' };
  server.fileMeta.mockResolvedValueOnce(old);
  expect(await find()).toEqual(old);

  keepNamed('/out/plan.pdf', 'old', 'f_gone');
  server.fileMeta.mockRejectedValueOnce(new OstrelApiError(404, 'not_found', 'Not found'));
  expect(await find()).toEqual(PLAN);
});

test('a download whose token is refused goes on with a new one', async () => {
  disk.download.mockRejectedValueOnce(new OstrelApiError(401, 'http_401', 'Request failed'));
  expect(await cachedFile(PLAN.id)).toBe('file:///f_plan/_plan.pdf');
  expect(server.refresh).toHaveBeenCalledOnce();
});

test('nothing that arrives after a sign-out is kept or known', async () => {
  // Comes after 5 ms, when the account has ended and the maps are empty. Both lookups took their
  // signal before that, as they read it ahead of their first wait.
  const late = new Promise<FileInfo>((resolve) => setTimeout(resolve, 5, PLAN));
  server.resolveFile.mockReturnValue(late);
  server.fileMeta.mockReturnValue(late);
  const file = cachedFile(PLAN.id);
  const path = resolveMedia('/out/plan.pdf');
  endAccount();
  await wipeFiles();
  await expect(file).rejects.toThrow('ended');
  // Still gives its caller the file, but must not put it among the known ones.
  await path;
  expect([knownMeta(PLAN.id), knownFile(PLAN.id)]).toEqual([undefined, undefined]);
  expect(disk.download).not.toHaveBeenCalled();
});
