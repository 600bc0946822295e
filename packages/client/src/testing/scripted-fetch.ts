/*
 * Stands in for fetch in tests: each request is recorded, then handed to the test's own function,
 * whose response goes back to the client. Two helpers build JSON responses for it.
 */
import type { Fetch } from '../client-options';

export interface Call {
  method: string;
  url: string;
  headers: Headers;
  /** The parsed JSON body. */
  json: unknown;
  init: RequestInit;
}

/** Answers every call as the test says and keeps what was asked. */
export function scriptedFetch(answer: (call: Call) => Response | Promise<Response>) {
  const calls: Call[] = [];
  const http: Fetch = async (url, init = {}) => {
    const json = typeof init.body === 'string' ? JSON.parse(init.body) : undefined;
    const call = { method: init.method ?? 'GET', url, headers: new Headers(init.headers), json, init };
    // Recorded before the answer is made, so a call whose answer throws is kept too.
    calls.push(call);
    return answer(call);
  };
  return { http, calls, lines: () => calls.map(({ method, url }) => `${method} ${url}`) };
}

/**
 * Only undefined gives an empty body, which a 204 requires; null is sent as JSON.
 */
export const reply = (body: unknown, status = 200, headers: Record<string, string> = {}): Response =>
  new Response(body === undefined ? null : JSON.stringify(body), { status, headers });

export const refusal = (status: number, code: string, headers?: Record<string, string>): Response =>
  reply({ error: { code, message: `Refused: ${code}` } }, status, headers);
