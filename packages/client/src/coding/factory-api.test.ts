import { expect, test } from 'vitest';
import { FactoryApi } from './factory-api';

function factory(answer: (url: string, init?: RequestInit) => Response | Promise<Response>) {
  const calls: string[] = [];
  const call = (base: string) => async (url: string, init?: { method?: string; json?: unknown }) => {
    calls.push(`${init?.method ?? 'GET'} ${base}${url} ${JSON.stringify(init?.json) ?? ''}`.trim());
    return { result: { error: 'no such file' } } as never;
  };
  const http = async (url: string, init?: RequestInit) => {
    calls.push(`${init?.method ?? 'GET'} ${url}`);
    return answer(url, init);
  };
  return { api: new FactoryApi(call('api'), call('edge'), () => http), calls };
}

const json = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });
const computer = { url: 'http://127.0.0.1:9/', token: 't' };

test('calls go to their paths', async () => {
  const { api, calls } = factory(() => json({}));
  await api.projects.putMemory('a/b', 'x', 3);
  await api.github.repos('  ');
  await api.github.repos(' my repo ', 2);
  await expect(api.opOn(true, 'read', { file: 'a' })).rejects.toMatchObject({ code: 'op_failed' });
  expect(calls).toEqual([
    'PUT api/v1/projects/a%2Fb/memory {"text":"x","expectedVersion":3}',
    'GET api/v1/github/repos?page=1',
    'GET api/v1/github/repos?page=2&q=my%20repo',
    'POST edge/u/ostrel-cloud/factory/op {"op":"read","file":"a"}',
  ]);
});

test.each<[string, () => Response | Promise<Response>, object]>([
  ['a result', () => json({ result: { error: 4 } }), { error: 4 }],
  ['a failed operation', () => json({ result: { error: 'No' } }), { code: 'op_failed', message: 'No' }],
  ['a refusal', () => json({ error: { code: 'busy', message: 'Wait' } }), { code: 'busy', message: 'Wait' }],
  ['rubbish', () => new Response('<p>', { status: 500 }), { code: 'error', message: 'That did not work.' }],
  ['a lost connection', () => Promise.reject(new TypeError('x')), { code: 'offline' }],
  ['a cancel', () => Promise.reject(new DOMException('', 'AbortError')), { name: 'AbortError' }],
])('an operation on a computer ends in %s', async (_, answer, end) => {
  const { api, calls } = factory(answer);
  await expect(api.op('read')).rejects.toMatchObject({ code: 'no_computer' });
  api.setBridge(computer);
  expect(await api.op('read').catch((error) => error)).toMatchObject(end);
  expect(calls).toEqual(['POST http://127.0.0.1:9/op']);
});

test('the events of a coding run arrive once and whole, in pieces of any size', async () => {
  const text =
    'data: {"type":"text","text":"é"}\n\ndata: oops\n\ndata: {"type":"bridge.done","result":{"ok":true}}\n\ndata: {"type":"cut"';
  const bytes = new TextEncoder().encode(text);
  for (const size of [1, 7, bytes.length]) {
    const pieces = Array.from({ length: Math.ceil(bytes.length / size) }, (_, i) =>
      bytes.slice(i * size, (i + 1) * size),
    );
    const { api } = factory(() => new Response(new Blob(pieces).stream()));
    api.setBridge(computer);
    const events: unknown[] = [];
    expect(await api.coderRun({}, (event) => events.push(event))).toEqual({ ok: true });
    expect(events).toEqual([{ type: 'text', text: 'é' }]);
  }
});
