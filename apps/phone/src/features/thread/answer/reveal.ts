// An answer arrives in bursts. It is shown at a steady pace that rises with what is still hidden, and one frame ends where a
// word does. All lengths count UTF-16 code units.

export const MIN_GLIDE_MS = 800;
export const MIN_GLIDE_CPS = 83;

/** Characters per second. */
const PACE = { least: 40, perHidden: 1.5, far: 800, perFarHidden: 8, leastDone: 300, perHiddenDone: 4 };

/** However large the first burst of a turn, its text comes in over the first 800 ms. */
export function glideLimit(target: number, sinceFirstMs: number): number {
  if (sinceFirstMs >= MIN_GLIDE_MS) return target;
  const pace = Math.max(MIN_GLIDE_CPS, (target * 1000) / MIN_GLIDE_MS);
  return Math.min(target, 1 + (Math.max(sinceFirstMs, 0) / 1000) * pace);
}

/** How far the text is revealed after one more frame. `done`: nothing more will come. */
export function revealStep(
  position: number,
  target: number,
  frameMs: number,
  done: boolean,
  sinceFirstMs = Number.POSITIVE_INFINITY,
): number {
  if (position >= target) return target;
  const seconds = Math.min(Math.max(frameMs, 0), 100) / 1000;
  if (seconds === 0) return position;
  const hidden = target - position;
  const rate = done
    ? Math.max(PACE.leastDone, PACE.perHiddenDone * hidden)
    : PACE.least + PACE.perHidden * hidden + PACE.perFarHidden * Math.max(0, hidden - PACE.far);
  const next = Math.min(target, position + Math.max(rate * seconds, 1));
  return Math.max(position, Math.min(next, glideLimit(target, sinceFirstMs)));
}

/** The end of the word at that place. A word that is longer than the look-ahead is shown in pieces. */
export function snapToWord(text: string, index: number, lookahead = 12): number {
  if (index <= 0) return 0;
  let end = index;
  while (end < text.length && end < index + lookahead && /\S/.test(text.charAt(end))) end++;
  // Half an emoji would show as a question mark.
  if (/[\uD800-\uDBFF]/.test(text.charAt(end - 1))) end++;
  return Math.min(end, text.length);
}

interface Frames {
  request: (draw: (now: number) => void) => number;
  cancel: (frame: number) => void;
}

const DISPLAY_FRAMES: Frames = {
  request: (draw) => requestAnimationFrame(draw),
  cancel: (frame) => cancelAnimationFrame(frame),
};

/** Shows a growing text, with each display frame a little more of it. What is there at the beginning shows at once. */
export class Reveal {
  private shown: string;
  /** May lie within a word that isn't shown yet. */
  private position: number;
  private live = false;
  private frame: number | null = null;
  private drawnAt: number | null = null;
  private firstTextAt: number | null = null;
  private readonly beganEmpty: boolean;

  constructor(
    private text: string,
    private readonly show: (text: string) => void,
    private readonly frames = DISPLAY_FRAMES,
  ) {
    this.shown = text;
    this.position = text.length;
    this.beganEmpty = text === '';
  }

  follow(text: string, live: boolean) {
    this.text = text;
    this.live = live;
    if (!text.startsWith(this.shown)) {
      this.position = text.length;
      this.showTo(text.length);
    } else if (text.length > this.shown.length) {
      this.frame ??= this.frames.request(this.draw);
    }
  }

  stop() {
    if (this.frame !== null) this.frames.cancel(this.frame);
    this.frame = null;
    this.drawnAt = null;
  }

  private readonly draw = (now: number) => {
    const { text, live, drawnAt } = this;
    this.firstTextAt ??= now;
    const sinceFirst = this.beganEmpty ? now - this.firstTextAt : undefined;
    const frameMs = drawnAt === null ? 16 : now - drawnAt;
    const position = revealStep(this.position, text.length, frameMs, !live, sinceFirst);
    const end = snapToWord(text, Math.floor(position));
    this.position = Math.max(position, end);
    this.drawnAt = now;
    this.showTo(end);
    if (end < text.length) this.frame = this.frames.request(this.draw);
    else this.stop();
  };

  private showTo(end: number) {
    this.shown = this.text.slice(0, end);
    this.show(this.shown);
  }
}
