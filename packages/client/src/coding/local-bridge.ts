// A computer's desktop app answers there directly, without our servers between.

import {
  isPlainRecord,
  type JsonRecord,
  parseJson,
  recordOf,
  textOf,
} from '@ruvo/protocol/values/json-record';
import { isAbort } from '../calls/abort-error';
import type { Fetch } from '../client-options';
import { createSseParser } from '../streams/sse';
import { BridgeError, opResult } from './bridge-error';

export interface Bridge {
  url: string;
  token: string;
}

export class LocalBridge {
  private bridge: Bridge | null = null;

  /** `http` is read at every call. */
  constructor(private readonly http: () => Fetch) {}

  set(bridge: Bridge | null) {
    this.bridge = bridge && { url: bridge.url.replace(/\/$/, ''), token: bridge.token };
  }

  get isSet() {
    return this.bridge !== null;
  }

  async ping(): Promise<boolean> {
    if (!this.bridge) return false;
    const answer = await this.http()(`${this.bridge.url}/ping`).catch(() => null);
    return answer?.ok ?? false;
  }

  async op(op: string, args: object = {}, signal?: AbortSignal): Promise<unknown> {
    if (!this.bridge) {
      throw new BridgeError(
        'no_computer',
        'No computer is connected. Open Ruvo on the computer that has this project.',
      );
    }
    const response = await this.send('/op', { op, ...args }, signal).catch((error) => {
      if (isAbort(error)) throw error;
      throw new BridgeError('offline', 'This computer is not reachable right now.');
    });
    const answer = recordOf(await response.json().catch(() => null));
    if (!response.ok || answer.error) {
      const { code, message } = recordOf(answer.error);
      throw new BridgeError(textOf(code) || 'error', textOf(message) || 'That did not work.');
    }
    return opResult(answer.result);
  }

  /** Runs a coding agent there. Settles with its result, and hands over each event before. */
  async coderRun(
    run: object,
    onEvent: (event: JsonRecord) => void,
    signal?: AbortSignal,
  ): Promise<JsonRecord> {
    const response = await this.send('/coder/run', run, signal);
    if (!response.ok || !response.body) {
      const { error } = recordOf(await response.json().catch(() => null));
      throw new BridgeError(
        'run_failed',
        textOf(recordOf(error).message) || 'The coding agent could not start.',
      );
    }
    let result: JsonRecord = {};
    const events = createSseParser(({ data }) => {
      const event = readEvent(data);
      if (event?.type === 'bridge.done') result = recordOf(event.result);
      else if (event) onEvent(event);
    });
    const text = new TextDecoder();
    const reader = response.body.getReader();
    for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
      events.push(text.decode(piece.value, { stream: true }));
    }
    return result;
  }

  /** The answer, also when it is a refusal. */
  async post(path: string, body: object): Promise<unknown> {
    return (await this.send(path, body)).json();
  }

  private async send(path: string, body: object, signal?: AbortSignal): Promise<Response> {
    if (!this.bridge) throw new BridgeError('no_computer', 'No computer is connected.');
    const { url, token } = this.bridge;
    return this.http()(url + path, {
      method: 'POST',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: JSON.stringify(body),
      signal,
    });
  }
}

/** Null for what is no event. */
function readEvent(data: string): JsonRecord | null {
  const event = parseJson(data);
  return isPlainRecord(event) ? event : null;
}
