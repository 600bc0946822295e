import {
  isRunning,
  type OriginView,
  originOf,
  runStateOf,
  type SessionRow,
} from '@ruvo/client/chats/session-rows';
import type { IconName } from '#/design/icons/Icon';
import { tr, trf } from '#/i18n/lookup';
import { originName } from './origin-name';

export interface BadgeInput {
  session: SessionRow | null | undefined;
  /** The computer that the chat's steps used, when that is known. */
  usedNode?: string | null;
  /** Something beside the badge tells where the chat runs. */
  liveOnly?: boolean;
  /** Its computer has been removed from the account. */
  removed?: boolean;
}

interface BadgeView {
  place?: { icon: IconName; name: string; online?: boolean };
  run?: 'running' | 'waiting';
  /** All of it in words. */
  spoken: string;
}

/** What a badge shows of where a chat runs, and whether it does right now. Null when there is nothing to say. */
export function badgeView({ session, usedNode, liveOnly, removed }: BadgeInput): BadgeView | null {
  const origin = liveOnly ? null : usedOrigin(originOf(session), usedNode);
  const isWaiting = runStateOf(session) === 'waiting_for_approval';
  const run = isRunning(session) ? (isWaiting ? 'waiting' : 'running') : undefined;
  if (!origin && !run) return null;

  const isComputer = origin?.kind === 'node';
  const isRemoved = Boolean(removed && isComputer && !usedNode);
  const hasDot = isComputer && !isRemoved && !usedNode;
  const name = origin ? tr(origin.name) : '';
  return {
    place: origin
      ? {
          icon: iconOf(origin),
          name: isRemoved ? trf('{name} (removed)', { name }) : name,
          ...(hasDot && { online: origin.online !== false }),
        }
      : undefined,
    run,
    spoken: [
      origin &&
        (isRemoved ? trf('Ran on {name}, which was removed from your devices', { name }) : runsOn(origin)),
      run && tr(isWaiting ? 'Needs approval' : 'Running now'),
    ]
      .filter(Boolean)
      .join(', '),
  };
}

function usedOrigin(origin: OriginView | null, usedNode?: string | null): OriginView | null {
  if (!usedNode || origin?.kind === 'node') return origin;
  return { kind: 'node', deviceId: null, name: usedNode, os: 'macos' };
}

const runsOn = (origin: OriginView) => trf('Runs on {name}', { name: originName(origin) });

function iconOf({ kind, os }: OriginView): IconName {
  if (kind === 'cloud') return 'cloud-outline';
  if (os === 'ios' || os === 'android') return 'phone-portrait-outline';
  return os === 'macos' ? 'laptop-outline' : 'desktop-outline';
}
