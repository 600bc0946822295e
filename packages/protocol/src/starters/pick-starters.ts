/*
 * Chooses the starters of an empty chat from the catalog and from those a server supplies. A
 * student or teacher gets the entries for that role and one general one. For others, passes fill
 * the shared list taken: the server's starters first, then built-in ones whose service is
 * connected, then those that match an interest, then general ones, and last those asked for
 * lately. When a service could be connected with a press, its starter goes at the end and the
 * passes have one place less.
 */
import type { Interest } from '../account/interests';
import type { Connection } from '../connections/connection';
import { isConnected } from './after-connect';
import { type CatalogStarter, STARTERS, type Starter } from './catalog';
import { nearDuplicate } from './near-duplicate';

interface PickInput {
  /** Null while they aren't known. */
  connections: readonly Connection[] | null;
  interests: readonly Interest[];
  role: string | null;
  /** What the user has asked for lately. */
  recent: readonly string[];
  /** Another one shows others: the number of the day. */
  seed: number;
}

/** Every pick has one of these, if it can. */
const ANCHORS = ['research', 'trip'];
const GENERAL_ORDER = [
  'research',
  'trip',
  'sheet',
  'write',
  'summarize',
  'news',
  'meals',
  'explain',
  'script',
];
/** Services that a press connects, the likeliest first. */
const ONE_TAP_CONNECT = ['google', 'microsoft', 'slack', 'github'];
const FROM_SERVER_MAX = 3;
const CONNECTED_MAX = 2;

const isAnchor = (id: string) => ANCHORS.includes(id);
const isGeneral = ({ needs, role }: CatalogStarter) => !needs && !role;
/**
 * Goes through GENERAL_ORDER, so that order holds and not the one of STARTERS; an id without an
 * entry simply adds nothing.
 */
const GENERAL = GENERAL_ORDER.flatMap((id) => STARTERS.filter((entry) => entry.id === id));

const starterOf = ({ id, icon, action, i18n, en }: CatalogStarter): Starter => ({
  key: id,
  icon,
  action,
  i18n,
  ...en,
});

/**
 * A negative seed counts from the end: -1 of nine puts the last entry first. For an empty list the
 * remainder is NaN, which slice takes as 0, so the result is empty.
 */
function rotated<T>(list: readonly T[], seed: number): T[] {
  const by = Math.trunc(seed) % list.length;
  return [...list.slice(by), ...list.slice(0, by)];
}

/** The starters for an empty chat, best first. */
export function pickStarters(input: PickInput, fromServer: readonly Starter[] = []): Starter[] {
  const { connections, interests, role, recent, seed } = input;
  const general = rotated(GENERAL, seed);
  const wasAsked = (text: string) => recent.some((asked) => nearDuplicate(asked, text));

  if (role === 'student' || role === 'teacher') {
    const other = general.find(({ action, en }) => action !== 'attach' && !wasAsked(en.text));
    const ofRole = STARTERS.filter((entry) => entry.role === role);
    return [...ofRole, ...(other ? [other] : general.slice(0, 1))].map(starterOf);
  }

  // Unknown connections give an empty set, so no starter that needs a service is ready.
  const connected = new Set(connections?.filter(isConnected).map(({ id }) => id));
  const isReady = ({ needs }: CatalogStarter) => !needs || needs.some((id) => connected.has(id));
  const serves = (entry: CatalogStarter) => entry.interests.some((interest) => interests.includes(interest));
  const toConnect = connections && starterToConnect(connections, connected, serves);

  const size = toConnect ? 3 : 4;
  const taken: Starter[] = [];
  const hasAnchor = () => taken.some(({ key }) => isAnchor(key));
  /** One place is kept for an anchor. */
  const hasRoom = (id?: string) =>
    taken.length < (hasAnchor() || (id !== undefined && isAnchor(id)) ? size : size - 1);
  const isTaken = (text: string) =>
    taken.some((other) => nearDuplicate(text, other.text) || nearDuplicate(text, other.label));
  // Adds an entry if every check passes and tells whether it did. The option again lifts just the
  // check against recent questions; room, readiness and repeats still count.
  const take = (entry: CatalogStarter, { again = false } = {}): boolean => {
    const { id, action, role: only, en } = entry;
    const fits = hasRoom(id) && !only && isReady(entry) && !taken.some(({ key }) => key === id);
    const repeats = action === 'attach' && taken.some((other) => other.action === 'attach');
    if (!fits || repeats || isTaken(en.text) || (!again && wasAsked(en.text))) return false;
    taken.push(starterOf(entry));
    return true;
  };

  for (const starter of fromServer.slice(0, FROM_SERVER_MAX)) {
    // Asked without an id, hasRoom stops one short of size until an anchor is in: after three
    // starters when size is 4, after two when it is 3.
    if (!hasRoom()) break;
    if ((!starter.uses || connected.has(starter.uses)) && !isTaken(starter.text)) taken.push(starter);
  }

  let ofServices = 0;
  for (const entry of STARTERS) {
    if (ofServices === CONNECTED_MAX) break;
    // take runs last in this chain, so ofServices counts what was really added. With no interests
    // known, any connected service will do.
    if (entry.needs && (interests.length === 0 || serves(entry)) && take(entry)) ofServices++;
  }
  const wanted = STARTERS.filter((entry) => isGeneral(entry) && serves(entry));
  for (const entry of rotated(wanted, seed)) take(entry);
  for (const entry of general) take(entry);

  // Rather ask once more for what was asked lately than offer too little.
  for (const entry of general) if (isAnchor(entry.id) && !hasAnchor()) take(entry, { again: true });
  for (const entry of general) take(entry, { again: true });
  return toConnect ? [...taken, toConnect] : taken;
}

/** What the user could have if they connected a service that takes no more than a press. */
function starterToConnect(
  connections: readonly Connection[],
  connected: ReadonlySet<string>,
  serves: (entry: CatalogStarter) => boolean,
): Starter | null {
  const backed = STARTERS.filter(({ needs }) => needs);
  // The set drops an entry that is in both lists. Email comes last as a fallback, so something can
  // be offered even when no interest matches.
  const candidates = new Set([...backed.filter(serves), ...backed.filter(({ id }) => id === 'email')]);
  for (const entry of candidates) {
    const { needs = [] } = entry;
    // One connected service covers the entry: with Microsoft connected, Google isn't offered for
    // email.
    if (needs.some((id) => connected.has(id))) continue;
    // The order of ONE_TAP_CONNECT decides between services. 'flight' needs 'duffel', which isn't
    // in that list, so it is passed over.
    const wanted = ONE_TAP_CONNECT.filter((id) => needs.includes(id));
    const service = wanted
      .map((id) => connections.find((connection) => connection.id === id))
      .find((connection) => connection?.configured);
    if (service) return { ...starterOf(entry), connect: { id: service.id, name: service.name } };
  }
  return null;
}
