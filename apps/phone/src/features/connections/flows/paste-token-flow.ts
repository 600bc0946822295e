import type { StartOf } from '@ruvo/protocol/connections/connect-replies';
import { ostrel } from '#/state/connection/ostrel';
import type { Tell } from '#/state/connection/sure';
import type { FlowHost } from './flow-host';
import { handIn } from './hand-in';

/** The person copies a token from a page of the service. */
export const pasteTokenFlow = (start: StartOf<'paste_token'>, host: FlowHost) => ({
  kind: start.kind,
  host,
  start,
  /** Fails when the service refuses the token. */
  async complete(token: string, tell: Tell) {
    const { id } = host.card;
    await handIn(id, () => ostrel.completeConnection(id, { flowId: start.flowId, token }), tell);
    if (!host.signal.aborted) host.finish();
  },
});

export type PasteTokenFlow = ReturnType<typeof pasteTokenFlow>;
