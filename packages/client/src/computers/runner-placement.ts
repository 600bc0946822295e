// Where the assistant runs, and why not elsewhere.

export interface RunnerPlacement {
  /** `kind` is "cloud", or that of a computer. */
  primary?: { kind: string; name?: string | null };
  /** Set while it moves to a better computer. */
  handoff?: unknown;
  /** Why this place was chosen. */
  reason?: string | null;
  /** A computer that can't run it has the role "ineligible". */
  devices?: { id: string; role: string; reason?: string | null }[];
}

/** Why a computer can't run the assistant. */
export const RUNNER_WHY_TEXT = {
  needs_app: "Can't run Ruvo: it needs the Ruvo AI app.",
  no_sandbox: "Can't run Ruvo: there is no sandbox on this computer.",
  disabled: "Can't run Ruvo: switched off in its settings.",
  stale: "Can't run Ruvo right now: its details are out of date.",
  low_battery: "Can't run Ruvo right now: the battery is low.",
  thermal: "Can't run Ruvo right now: it is too hot.",
  crash_loop: "Can't run Ruvo right now: it kept stopping. It tries again soon.",
  other: "Can't run Ruvo right now.",
} as const;

type Why = keyof typeof RUNNER_WHY_TEXT;

const WHY = new Map<string, Why | null>([
  ['', null],
  ['offline', null],
  ['not_computer', null],
  ['revoked', null],
  ['no_pack', 'needs_app'],
  ['no_facts', 'needs_app'],
  ['no_sandbox', 'no_sandbox'],
  ['disabled', 'disabled'],
  ['stale_facts', 'stale'],
  ['low_battery', 'low_battery'],
  ['thermal', 'thermal'],
  ['crash_loop', 'crash_loop'],
]);

/** Null when there is nothing to say. */
export function runnerWhy(reason: string | null | undefined): Why | null {
  const why = WHY.get(reason ?? '');
  return why === undefined ? 'other' : why;
}
