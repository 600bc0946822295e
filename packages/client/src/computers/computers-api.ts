// Paired computers: how they are paired, where the assistant runs, and what they ask.

import { isPlainRecord } from '@ruvo/protocol/values/json-record';
import type { DeviceRow, NodeApproval, NodeApprovalProof } from '../account/account-types';
import { isRefusal } from '../calls/errors';
import { readRows, rowReader } from '../calls/read-rows';
import { listIn, path, post, withLimit } from '../calls/request-options';
import { OUTSIDE_LIMIT_MS } from '../calls/time-limit';
import type { ApiRequest } from '../client-options';
import { KNOW } from '../constants';
import type { Computer } from './computer';
import type { PairInfo } from './pair-facts';
import { mergePairedComputers } from './paired-computers';
import type { RunnerPlacement } from './runner-placement';

const readComputer = rowReader<Computer>({ name: '', os: '' });
const readAction = rowReader<NodeApproval>({ nodeName: '', summary: '' });

const STOP_LIMIT_MS = 8000;

export function computersApi(api: ApiRequest, edge: ApiRequest, listDevices: () => Promise<DeviceRow[]>) {
  const outside = withLimit(api, OUTSIDE_LIMIT_MS);
  return {
    approveNode(code: string): Promise<{ name: string; deviceId: string }> {
      return outside('/v1/nodes/pair/approve', post({ code }));
    },

    pairInfo(code: string): Promise<PairInfo> {
      return api(path`/v1/nodes/pair/info?code=${code}`);
    },

    denyPairing(code: string): Promise<unknown> {
      return outside('/v1/nodes/pair/deny', post({ code }));
    },

    cancelPairing(pairingId: string): Promise<unknown> {
      return outside('/v1/nodes/pair/cancel', post({ pairingId }));
    },

    /** The computers that the instance knows as connected. */
    async nodes(): Promise<Computer[]> {
      return listIn(await edge(`${KNOW}/nodes`), 'nodes').flatMap((row) => readComputer(row) ?? []);
    },

    /** Those, and the paired ones that are away. */
    async computers(): Promise<Computer[]> {
      const paired = listDevices();
      const [live, devices] = await Promise.all([this.nodes(), paired.catch(() => null)]);
      // Only both lists together can say that there are none.
      return mergePairedComputers(live, live.length > 0 ? devices : await paired);
    },

    async nodeApprovals(): Promise<NodeApproval[]> {
      try {
        const answer = await edge(`${KNOW}/node-approvals`);
        return readRows(isPlainRecord(answer) ? (answer.approvals ?? []) : null, readAction);
      } catch (error) {
        if (isRefusal(error, 404, 405)) return [];
        throw error;
      }
    },

    /** False when the approval was settled before or is gone. */
    async answerNodeApproval(id: string, allow: boolean, proof?: NodeApprovalProof): Promise<boolean> {
      try {
        await edge(KNOW + path`/node-approvals/${id}`, post({ allow, ...(allow && proof) }));
        return true;
      } catch (error) {
        if (isRefusal(error, 404, 409)) return false;
        throw error;
      }
    },

    runnerPlacement(): Promise<RunnerPlacement> {
      return api('/v1/runner/placement');
    },

    setPreferredRunner(deviceId: string): Promise<unknown> {
      return api('/v1/runner/preferred', post({ deviceId }));
    },

    /** Whoever presses it must soon know whether to run to the computer. */
    emergencyStopNode(id: string): Promise<unknown> {
      return edge(KNOW + path`/nodes/${id}/stop`, { ...post(), limitMs: STOP_LIMIT_MS });
    },
  };
}
