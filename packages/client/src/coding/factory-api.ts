import { isText, recordOf } from '@ruvo/protocol/values/json-record';
import { isAbort } from '../calls/abort-error';
import { path, post } from '../calls/request-options';
import type { ApiRequest, Fetch } from '../client-options';
import { KNOW } from '../constants';
import { BridgeError, opResult } from './bridge-error';
import { githubApi } from './github-api';
import { type Bridge, LocalBridge } from './local-bridge';
import { projectsApi } from './projects-api';

/** Names the cloud computer where a computer's id is asked for. */
export const CLOUD_COMPUTER = 'cloud';

/** Coding work: projects, the code host, and what is run on a computer or in the cloud. */
export class FactoryApi {
  readonly projects: ReturnType<typeof projectsApi>;
  readonly github: ReturnType<typeof githubApi>;
  private readonly bridge: LocalBridge;

  /** `http` is read at every call to a computer. */
  constructor(
    api: ApiRequest,
    private readonly edge: ApiRequest,
    http: () => Fetch,
  ) {
    this.projects = projectsApi(api);
    this.github = githubApi(api);
    this.bridge = new LocalBridge(http);
  }

  readonly coding = {
    models: () => this.edge(`${KNOW}/coding-models`),
    context: (chat: string) => this.edge(KNOW + path`/sessions/${chat}/context`),
    paste: (text: string, name = 'paste') => this.edge(`${KNOW}/paste`, post({ text, name })),
  };

  setBridge(bridge: Bridge | null) {
    this.bridge.set(bridge);
  }

  get bridged() {
    return this.bridge.isSet;
  }

  ping = () => this.bridge.ping();
  op: LocalBridge['op'] = (...call) => this.bridge.op(...call);
  coderRun: LocalBridge['coderRun'] = (...run) => this.bridge.coderRun(...run);
  coderCancel = (run_id: string) => this.bridge.post('/coder/cancel', { run_id });
  coderApprove = (run_id: string, id: string, decision: unknown) =>
    this.bridge.post('/coder/approve', { run_id, id, decision });

  opOn(isCloud: boolean, op: string, args?: object, signal?: AbortSignal): Promise<unknown> {
    return isCloud ? this.cloudOp(op, args, signal) : this.op(op, args, signal);
  }

  async cloudOp(op: string, args: object = {}, signal?: AbortSignal): Promise<unknown> {
    const answer = await this.edge(`${KNOW}/factory/op`, { ...post({ op, ...args }), signal }).catch(
      (error) => {
        if (isAbort(error)) throw error;
        const { code, message } = error;
        throw new BridgeError(
          isText(code) ? code : 'error',
          message || 'The Ruvo cloud computer did not answer. Try again in a moment.',
        );
      },
    );
    return opResult(recordOf(answer).result);
  }
}
