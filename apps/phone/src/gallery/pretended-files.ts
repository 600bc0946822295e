// A file service in the page: pictures and sounds of its own, and ids for everything that can go wrong.

import { OstrelApiError } from '@ruvo/client/calls/errors';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { madeSound } from '@ruvo/client/testing/made-sound';
import type { FileLink } from '@ruvo/protocol/files/public-links';
import { fillFileViews } from '#/features/files/fill-views';
import { beginAccount } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { PICTURE } from './page-picture';

const KB = 1024;
const MB = 1024 * KB;

/**
 * Returns the picture as an address that needs no server. The markup has to be encoded: a bare #
 * from a colour such as #35307a would start the fragment and cut the picture off there.
 */
const drawing = (width: number, height: number, content: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`,
  )}`;

const EVENING = drawing(
  1200,
  800,
  `<defs>
    <linearGradient id="s" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#35307a"/><stop offset=".45" stop-color="#c8647c"/><stop offset=".7" stop-color="#ffbe85"/></linearGradient>
    <linearGradient id="w" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#f2a27e"/><stop offset="1" stop-color="#3a3478"/></linearGradient>
  </defs>
  <rect width="1200" height="800" fill="url(#s)"/>
  <circle cx="800" cy="440" r="70" fill="#fff1d6"/>
  <path d="M0 470 Q180 380 380 450 T760 430 T1200 460 V560 H0Z" fill="#7a4a80"/>
  <path d="M0 510 Q260 430 520 500 T1200 500 V580 H0Z" fill="#4b3670"/>
  <rect y="545" width="1200" height="255" fill="url(#w)"/>
  <g fill="#fff1d6" opacity=".6"><rect x="745" y="570" width="110" height="6" rx="3"/><rect x="715" y="600" width="170" height="6" rx="3"/><rect x="770" y="632" width="70" height="6" rx="3"/></g>
  <path d="M330 640 h150 l-26 34 h-98z M400 530 v106 h-62z M408 546 v90 h52z" fill="#231c4a"/>`,
);

/**
 * The lines stand 70 apart from 260 on, so the total, at index 4, lands at 540; the empty entry
 * leaves the gap above it. Preserved spaces and a monospace font keep the prices in one column.
 */
const RECEIPT = drawing(
  600,
  1300,
  `<rect width="600" height="1300" fill="#fbfaf6"/><g font-family="monospace" font-size="34" fill="#333">
  <text x="170" y="120" font-size="46" font-weight="bold">PASTELARIA</text>
  ${['2 PASTEL DE NATA   2.60', '1 GALAO            1.90', '1 TORRADA          2.20', '', 'TOTAL              6.70'].map((line, index) => `<text x="60" y="${260 + 70 * index}" xml:space="preserve">${line}</text>`).join('')}</g>`,
);

const MELODY = [392, 494, 587, 784, 587, 494, 392, 330, 392, 494, 440, 392];

/**
 * Has no id because the key in FILES is the id; fileMeta adds it.
 */
interface Pretended extends Omit<FileInfo, 'id'> {
  /**
   * Gives an address for the content, not the content itself. As a function it puts off the work
   * until somebody asks.
   */
  bytes: () => string;
}

/**
 * Anything in rest wins over the defaults, since it is spread last.
 */
const file = (name: string, kind: string, size: number, rest: Partial<Pretended> = {}): Pretended => ({
  name,
  kind,
  size,
  mime: '',
  bytes: () => PICTURE,
  ...rest,
});

/**
 * Sizes are stated, not measured: the film claims 31 MB, though its address is a small drawing.
 * The ids f_offline and f_slow are left out because find and look deal with them by name.
 */
const FILES: Record<string, Pretended> = {
  f_evening: file('evening-on-the-river.png', 'image', 1.2 * MB, {
    width: 1200,
    height: 800,
    hasThumb: true,
    bytes: () => EVENING,
  }),
  f_receipt: file('receipt.png', 'image', 240 * KB, {
    width: 600,
    height: 1300,
    hasThumb: true,
    bytes: () => RECEIPT,
  }),
  f_report: file('Annual report 2026.pdf', 'pdf', 2.4 * MB, { pages: 24, hasThumb: true }),
  f_slides: file('Kick-off.pptx', 'presentation', 8 * MB, { pages: 12 }),
  f_long: file(
    'Donaudampfschifffahrtsgesellschaftskapitänsmützenabzeichenverordnung (final, signed).docx',
    'document',
    96 * KB,
    { pages: 1 },
  ),
  f_sheet: file('Einnahmen und Ausgaben.xlsx', 'spreadsheet', 41 * KB, { pages: 3 }),
  f_song: file('birdsong.wav', 'audio', 48 * KB, {
    // The sound is built when its address is asked for, not on import.
    bytes: () => URL.createObjectURL(new Blob([madeSound(MELODY)], { type: 'audio/wav' })),
  }),
  f_film: file('the-boat-arrives.mp4', 'video', 31 * MB, {
    width: 1280,
    height: 720,
    hasThumb: true,
    bytes: () => EVENING,
  }),
  f_compartmentbydaytime: file('compartment.png', 'image', 100 * KB, { bytes: () => EVENING }),
  f_corridorwithitsseats: file('corridor.png', 'image', 100 * KB, { bytes: () => EVENING }),
  f_sample: file('screen.png', 'image', 100 * KB),
};

/**
 * Has three outcomes: the file, a failure like that of a lost connection, or a 404 for any id that
 * FILES doesn't hold.
 */
function find(id: string): Pretended {
  // Has to come before the lookup, which would otherwise report this id as deleted. A TypeError is
  // what fetch rejects with when the network fails.
  if (id === 'f_offline') throw new TypeError('Failed to fetch');
  const found = FILES[id];
  if (!found) throw new OstrelApiError(404, 'not_found', 'This file was deleted.');
  return found;
}

/** Never ends for the files that are still loading. */
async function look<T>(id: string, give: (found: Pretended) => T): Promise<T> {
  // This promise never settles, so the caller stays in its loading state. Other ids go straight
  // on, and what find throws reaches the caller as a rejection, because this function is async.
  if (id === 'f_slow') await new Promise(() => {});
  return give(find(id));
}

/**
 * Holds one link at most and is shared by the three link methods below. It lives in memory, so a
 * reload empties it.
 */
let links: FileLink[] = [];

// Overwrites methods on the shared object itself, so modules that have already imported ostrel get
// these too.
Object.assign(ostrel, {
  authHeaders: async () => ({}),
  // Takes bytes out, so callers see plain file details, and adds the id that was asked for.
  fileMeta: (id) => look(id, ({ bytes: _, ...info }) => ({ ...info, id })),
  // The id is the last part but one: 'files/f_report/content' gives 'f_report'.
  resolveFile: (path) => ostrel.fileMeta(path.split('/').at(-2) ?? ''),
  // Answers directly and not through look, so an unknown id throws here instead of giving a
  // rejected promise.
  fileUrl: (id) => find(id).bytes(),
  listFileLinks: async () => links,
  async createFileLink() {
    // 7 times 86,400,000 milliseconds is seven days from now.
    const expiresAt = new Date(Date.now() + 7 * 86_400_000).toISOString();
    // Replaces the list instead of adding to it, so making a second link still leaves one.
    links = [{ id: 'link', url: 'https://ruvo.example/f/evening', expiresAt }];
    return links[0];
  },
  // Needs no id to know which link is meant, as there is at most one.
  async revokeFileLink() {
    links = [];
  },
} as Partial<typeof ostrel>);
// Comes after the methods are replaced, so whatever asks for files once an account begins gets the
// pretended answers.
beginAccount();

fillFileViews();
