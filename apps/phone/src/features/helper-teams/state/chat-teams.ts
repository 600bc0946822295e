// What one open chat knows of its helper teams. Its runs' events bring the news, and the service tells what they missed.

import { type Cancel, type Clock, every } from '@ruvo/client/clock';
import { applySwarmEvent } from '@ruvo/client/helper-teams/apply-event';
import { mergeSnapshot, type SwarmSnapshot } from '@ruvo/client/helper-teams/merge-snapshot';
import { emptySwarm, type Swarm, type SwarmRun } from '@ruvo/client/helper-teams/records';
import { effectiveRunStatus } from '@ruvo/client/helper-teams/run-views';
import { isSwarmRunActive } from '@ruvo/client/helper-teams/statuses';
import type { SwarmLiveApi } from '@ruvo/client/helper-teams/swarm-live-api';
import { attempt } from '@ruvo/client/tell';
import { newestWins } from '#/state/account/newest-wins';

/** After news that an event can't bring, the service needs a moment, or several, to know it. */
export const SWARM_REREADS_MS: readonly number[] = [400, 3000, 10_000];

const FIRST_READ_MS = 1200;
const POLL_MS = 5000;
/** While events arrive, nothing has to be asked for. */
const QUIET_MS = 4000;
/** A large team has news many times a second, and nobody could read them. */
const SHOW_EVERY_MS = 200;
/** What a turn asks by itself, it shows before that: its team's card asks only for the rest. */
const TURNS_FIRST_MS = 50;

/** Runs that only their helpers' events told of have other ids, which the service doesn't know. */
const isReadable = (runId: string) => /^run_[0-9a-f]{6,}$/i.test(runId);
const isLive = (run: SwarmRun) => isReadable(run.id) && isSwarmRunActive(effectiveRunStatus(run));

interface TeamsHost {
  service: Pick<SwarmLiveApi, 'run' | 'snapshots'>;
  clock: Clock;
  /** The service's time, with which it dates its runs. */
  now(): number;
  inForeground(): boolean;
}

export class ChatTeams {
  private swarm = emptySwarm();
  private isClosed = false;
  private isLoaded = false;
  private heardAt = Number.NEGATIVE_INFINITY;
  private shownAt = Number.NEGATIVE_INFINITY;
  private cancelShow: Cancel | null = null;
  private endPolling: Cancel | null = null;
  private readonly read: (runId: string) => Promise<void>;

  constructor(
    private readonly host: TeamsHost,
    private readonly sessionId: string,
    private readonly show: (swarm: Swarm) => void,
  ) {
    this.read = newestWins(async (signal, runId) => {
      const snapshot = await host.service.run(runId).catch(() => null);
      if (!snapshot || signal.aborted) return false;
      this.merge(snapshot);
    }, host.clock);
  }

  /** Reads all runs of the chat, once. */
  async load() {
    if (this.isLoaded) return;
    this.isLoaded = true;
    const snapshots = await this.host.service.snapshots(this.sessionId).catch(() => null);
    // The chat's history is read again as soon as that may help, and the runs with it.
    if (!snapshots) this.isLoaded = false;
    for (const snapshot of snapshots ?? []) this.merge(snapshot);
  }

  hear(type: string, event: unknown) {
    const { runs } = this.swarm;
    this.heardAt = this.host.clock.elapsed();
    this.change(applySwarmEvent(this.swarm, type, event, this.host.now()));
    for (const runId of this.swarm.runs.keys()) if (!runs.has(runId)) this.readAfter(FIRST_READ_MS, runId);
  }

  refresh() {
    for (const runId of this.swarm.runs.keys()) {
      for (const ms of SWARM_REREADS_MS) this.readAfter(ms, runId);
    }
  }

  close() {
    this.isClosed = true;
    this.cancelShow?.();
    this.endPolling?.();
  }

  private readAfter(ms: number, runId: string) {
    if (isReadable(runId)) this.host.clock.after(ms, () => !this.isClosed && void this.read(runId));
  }

  /** A snapshot that is none fails, and leaves what is known. */
  private merge(snapshot: SwarmSnapshot) {
    attempt(() => this.change(mergeSnapshot(this.swarm, snapshot, this.host.now())));
  }

  private change(swarm: Swarm) {
    if (this.isClosed || swarm === this.swarm) return;
    this.swarm = swarm;
    const { clock } = this.host;
    const rest = this.shownAt + SHOW_EVERY_MS - clock.elapsed();
    this.cancelShow ??= clock.after(Math.max(TURNS_FIRST_MS, rest), () => {
      this.cancelShow = null;
      this.shownAt = clock.elapsed();
      this.show(this.swarm);
      this.pollWhileLive();
    });
  }

  private pollWhileLive() {
    const liveRuns = () => [...this.swarm.runs.values()].filter(isLive);
    if (liveRuns().length === 0) {
      this.endPolling?.();
      this.endPolling = null;
      return;
    }
    const { clock, inForeground } = this.host;
    this.endPolling ??= every(clock, POLL_MS, () => {
      const isQuiet = clock.elapsed() - this.heardAt >= QUIET_MS;
      if (isQuiet && inForeground()) for (const { id } of liveRuns()) void this.read(id);
    });
  }
}
