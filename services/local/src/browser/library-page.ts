// A small web site, as one tab shows it: a library that tells its readers what they have borrowed once they sign in.

import type { FramePoint } from '@ruvo/protocol/computers/remote-browser';
import type { Colour } from '../made-png';
import { type Box, Canvas, textWidth } from './canvas';

export const SITE = 'https://library.example';
/** What can be seen of a page at once, in pixels. */
export const VIEWPORT = { w: 1280, h: 800 };

const INK: Colour = [33, 37, 48];
const DIM: Colour = [104, 110, 124];
const WHITE: Colour = [255, 255, 255];
const PAPER: Colour = [248, 247, 243];
const SEA: Colour = [25, 74, 106];
const LINE: Colour = [205, 209, 216];
const RED: Colour = [178, 44, 44];

/**
 * These keys are also the paths that `open` accepts. A new one needs its own branch in `#parts`,
 * or else it shows the welcome page.
 */
const TITLES = {
  '/': 'Harbour Library',
  '/sign-in': 'Sign in · Harbour Library',
  '/loans': 'Your loans · Harbour Library',
  '/card': 'Library card · Harbour Library',
};
type Path = keyof typeof TITLES;
type Field = 'Email' | 'Password';

/** Something on a page, where it stands when nothing is scrolled. */
interface Part extends Box {
  text: string;
  size?: number;
  colour?: Colour;
  fill?: Colour;
  radius?: number;
  /** What can be pressed has a role and a name. */
  role?: 'button' | 'textbox';
  name?: string;
  press?: () => void;
}

const LOANS = [
  'The Lighthouse Keeper’s Year',
  'Bread for Beginners',
  'A Short History of Tides',
  'Night Trains of Europe',
  'Birds of the Harbour',
];

/** The window around a page. */
interface Window {
  /** Opens a page of the site in a window of its own. */
  open(url: string): void;
  close(): void;
}

/**
 * One tab's page, with its own path, fields and sign-in. `#parts` builds the current layout anew
 * from this state each time, and clicking, scrolling, the snapshot and painting all work from that
 * one list, so they can't disagree about what is where.
 */
export class LibraryPage {
  path: Path = '/';
  readonly #values: Record<Field, string> = { Email: '', Password: '' };
  #focus: Field | null = null;
  #error = '';
  #isSignedIn = false;
  #isRenewed = false;
  #scroll = 0;
  /**
   * The painted page, kept until something may have changed its looks. Whatever changes the state
   * has to set this to null, or viewers go on seeing the old picture.
   */
  #picture: string | null = null;

  constructor(
    private readonly window: Window,
    /** The page that has opened this one. */
    private readonly opener?: LibraryPage,
  ) {}

  get url() {
    return SITE + this.path;
  }

  get title() {
    return TITLES[this.path];
  }

  /** Readers see their loans only once they have signed in. */
  open(url: string) {
    // Only an exact path counts: `/loans` is known, but `/loans?sort=title` falls back to `/`.
    const path = url.slice(SITE.length) as Path;
    const known = Object.hasOwn(TITLES, path) ? path : '/';
    this.path = known === '/loans' && !this.#isSignedIn ? '/sign-in' : known;
    this.#focus = null;
    this.#scroll = 0;
    this.#picture = null;
  }

  /** `at` is a point of the picture. */
  click({ x, y, w, h }: FramePoint) {
    // The point says how large its picture was, so a scaled view works too: x = 400 in a picture
    // 640 wide is 800 here. The scroll is added because parts are placed as if nothing were
    // scrolled.
    const left = (x / w) * VIEWPORT.w;
    const top = (y / h) * VIEWPORT.h + this.#scroll;
    const hit = this.#parts().find(
      (part) => part.press && isWithin(left, part.x, part.w) && isWithin(top, part.y, part.h),
    );
    // This has to come before the press, because a text box takes the focus in its `press`. A
    // click elsewhere just loses the focus.
    this.#focus = null;
    hit?.press?.();
    this.#picture = null;
  }

  scroll(distance: number) {
    // The page ends 60 pixels below its lowest part. For the loans that is 1110 + 60 = 1170, so
    // they scroll by up to 370; a page shorter than the viewport stays at 0.
    const end = Math.max(...this.#parts().map(({ y, h }) => y + h)) + 60;
    this.#scroll = Math.round(Math.min(Math.max(0, end - VIEWPORT.h), Math.max(0, this.#scroll + distance)));
    this.#picture = null;
  }

  type(text: string) {
    if (this.#focus) this.#values[this.#focus] += text;
    this.#picture = null;
  }

  key(key: string) {
    const field = this.#focus;
    if (!field) return;
    // Spreading splits by code point, so an emoji made of two UTF-16 units isn't cut in half.
    if (key === 'Backspace') this.#values[field] = [...this.#values[field]].slice(0, -1).join('');
    if (key === 'Tab') this.#focus = field === 'Email' ? 'Password' : 'Email';
    if (key === 'Enter') this.#signIn();
    this.#picture = null;
  }

  /** Where a control is, as a point of the picture. */
  placeOf(name: string): FramePoint | null {
    const part = this.#parts().find((candidate) => candidate.name === name);
    // The opposite of what `click` calculates, so the point leads back to the same part, even when
    // that is scrolled out of sight and `y` is negative.
    return part ? { x: part.x + part.w / 2, y: part.y + part.h / 2 - this.#scroll, ...VIEWPORT } : null;
  }

  /** What the assistant reads of it. */
  get snapshot() {
    return this.#parts()
      .flatMap(({ role, name, text }, n) => {
        if (role) return `- ${role} "${name}" [ref=e${n}]`;
        return text ? `- text "${text}"` : [];
      })
      .join('\n');
  }

  refOf(name: string) {
    // An unknown name would give `e-1`, so callers check `placeOf` first.
    return `e${this.#parts().findIndex((part) => part.name === name)}`;
  }

  /** In base64. */
  get picture(): string {
    this.#picture ??= Buffer.from(this.#paint()).toString('base64');
    return this.#picture;
  }

  #signIn() {
    const { Email, Password } = this.#values;
    // Any two filled fields will do; what they contain isn't compared with anything.
    this.#error = Email && Password ? '' : 'Fill in both fields.';
    if (!this.#error) this.enter();
  }

  /** The reader is who they say. */
  enter() {
    // Has to be set before `open`, which would otherwise send the reader back to `/sign-in`.
    this.#isSignedIn = true;
    this.#values.Password = '';
    this.open(`${SITE}/loans`);
  }

  #parts(): Part[] {
    if (this.path === '/sign-in') return [...HEAD, ...this.#form()];
    if (this.path === '/card') return [...HEAD, ...this.#card()];
    return [...HEAD, ...(this.path === '/loans' ? this.#loans() : this.#welcome())];
  }

  #welcome(): Part[] {
    return [
      line('Read by the sea', 210, 68),
      line('Open from 9:00 to 20:00, on Sundays until 16:00.', 300, 40, DIM),
      button('My loans', 380, () => this.open(`${SITE}/loans`)),
    ];
  }

  #form(): Part[] {
    const field = (name: Field, y: number): Part[] => {
      const value = name === 'Password' ? '•'.repeat([...this.#values.Password].length) : this.#values[name];
      const hasFocus = this.#focus === name;
      const box = { x: 60, y: y + 34, w: 760, h: 92 };
      const press = () => {
        this.#focus = name;
      };
      // The border is a larger box painted first, with the white one on top of it. Only the inner
      // one can be pressed.
      return [
        line(name, y, 34, DIM),
        { ...box, text: '', fill: hasFocus ? SEA : LINE, radius: 18 },
        {
          ...inside(box, hasFocus ? 4 : 2),
          text: hasFocus ? `${value}|` : value,
          size: 40,
          fill: WHITE,
          radius: 16,
          role: 'textbox',
          name,
          press,
        },
      ];
    };
    // An empty error still counts as a part: it paints nothing and is left out of the snapshot,
    // but the page's height includes it.
    return [
      line('Sign in to see your loans', 190, 56),
      ...field('Email', 270),
      ...field('Password', 440),
      button('Sign in', 610, () => this.#signIn()),
      { ...button('Use my card', 610, () => this.window.open(`${SITE}/card`)), x: 400 },
      line(this.#error, 740, 36, RED),
    ];
  }

  #card(): Part[] {
    // Signs in the page that opened this one, not this one. Without an opener the window just
    // closes.
    const enter = () => {
      this.opener?.enter();
      this.window.close();
    };
    return [line('Sign in with your library card?', 210, 56), button('Continue', 610, enter)];
  }

  #loans(): Part[] {
    const due = this.#isRenewed ? 'Due in four weeks' : 'Due tomorrow';
    // The button's name changes with its text, so after a press “Renew all” can't be found any
    // more.
    return [
      line('Your loans', 190, 60),
      button(this.#isRenewed ? 'Renewed' : 'Renew all', 250, () => {
        this.#isRenewed = true;
      }),
      ...LOANS.flatMap((title, n) => {
        const y = 380 + 150 * n;
        return [
          { x: 60, y, w: 1160, h: 130, text: '', fill: WHITE, radius: 20 },
          { ...line(title, y + 45, 40), x: 96 },
          { ...line(due, y + 92, 32, this.#isRenewed ? DIM : RED), x: 96 },
        ];
      }),
    ];
  }

  #paint() {
    const canvas = new Canvas(VIEWPORT.w, VIEWPORT.h);
    canvas.fill({ x: 0, y: 0, ...VIEWPORT }, PAPER);
    // Later parts cover earlier ones, so a background has to stand before its text in the list.
    for (const { text, size = 40, colour = INK, fill, radius, role, ...box } of this.#parts()) {
      const y = box.y - this.#scroll;
      if (fill) canvas.fill({ ...box, y }, fill, radius);
      // Text is centred on buttons, starts 28 pixels into other filled boxes, and otherwise begins
      // at the part's edge. A label 100 wide on a button of 300 starts 100 in.
      const start = role === 'button' ? (box.w - textWidth(text, size)) / 2 : fill ? 28 : 0;
      canvas.write(text, box.x + start, y + box.h / 2, size, colour);
    }
    return canvas.png();
  }
}

/**
 * The end is excluded, so a point on the border of two touching parts belongs to the second.
 */
const isWithin = (at: number, start: number, length: number) => at >= start && at < start + length;

const inside = ({ x, y, w, h }: Box, edge: number): Box => ({
  x: x + edge,
  y: y + edge,
  w: w - 2 * edge,
  h: h - 2 * edge,
});

/** A line of text whose middle is at that height. */
const line = (text: string, middle: number, size: number, colour = INK): Part => ({
  x: 60,
  y: middle - 20,
  w: 1160,
  h: 40,
  text,
  size,
  colour,
});

const button = (name: string, y: number, press: () => void): Part => ({
  x: 60,
  y,
  w: 300,
  h: 92,
  text: name,
  size: 40,
  colour: WHITE,
  fill: SEA,
  radius: 46,
  role: 'button',
  name,
  press,
});

/**
 * Every page begins with these two, and they scroll away with the rest.
 */
const HEAD: Part[] = [
  { x: 0, y: 0, w: VIEWPORT.w, h: 110, text: '', fill: SEA },
  { ...line('Harbour Library', 55, 46, WHITE) },
];
