// A phone without a screen, as journeys use it: they read what it shows, and touch it.
import type { Choice, Kept, Point, View } from '../messages';
import { type AppOptions, runApp, sleep } from './running-app';
import { find, type Seen, takesTouch, texts, visible } from './screen';

const PATIENCE_MS = 15_000;
const LOOK_MS = 50;
const READ_MS = 700;
const TOO_SOON = 'Just moved. Press again.';

export type Phone = ReturnType<typeof startPhone>;

export function startPhone(options: AppOptions) {
  const { ask, happen, end, ...app } = runApp(options);
  let edits = 0;
  let last = { pageX: 0, pageY: 0, tag: 0, at: 0 };

  const look = () => ask('snapshot', {});

  /** Looks until `test` gives something for what is on screen. */
  async function until<T>(test: (views: View[]) => T, wish: string): Promise<NonNullable<T>> {
    for (const begun = Date.now(); ; await sleep(LOOK_MS)) {
      const views = await look();
      const found = test(views);
      if (found) return found;
      if (Date.now() - begun > PATIENCE_MS)
        throw new Error(`${wish} never came. The screen shows:\n${texts(views).join('\n')}`);
    }
  }

  /** A view that was found on screen stands for itself. */
  const get = async (
    name: string | RegExp | View,
    role?: string,
    fits = (_views: View[], _: View) => true,
  ): Promise<View> =>
    typeof name === 'object' && 'tag' in name
      ? name
      : until(
          (views) => [find(views, name, role)].find((view) => view && fits(views, view)),
          `${role ?? 'A part'} "${name}"`,
        );

  /** It stands in a row of buttons that answer something. */
  const isAnswer = async ({ tag }: View) =>
    [...visible(await look())].some(
      ({ view, above }) => view.tag === tag && above.some(({ role }) => role === 'group'),
    );

  const emit = ({ tag }: View, type: string, payload: object) => happen('event', { tag, type, payload });

  const middleOf = async ({ tag }: View): Promise<Point> => {
    const box = await ask('box', { tag });
    return box ? [box.pageX + box.width / 2, box.pageY + box.height / 2] : [0, 0];
  };

  /** What the next start finds on the phone. */
  const kept = (): Promise<Kept> => ask('kept', {});

  return {
    ...app,
    end,
    kept,
    look,
    until,
    text: async () => texts(await look()),
    /** Waits for a text that can be read. */
    see: (text: string) =>
      until((views) => texts(views).some((line) => line.includes(text)), `The text "${text}"`),
    miss: (text: string) =>
      until((views) => !texts(views).some((line) => line.includes(text)), `The end of "${text}"`),

    /** Waits until it can be pressed. The finger stays for some milliseconds, or until something has been done. */
    async press(
      name: string | RegExp | View,
      role?: string,
      stay: number | (() => Promise<unknown>) = 100,
    ): Promise<void> {
      const view = await get(name, role, takesTouch);
      const [pageX, pageY] = await middleOf(view);
      // What comes where something else was pressed, nobody has read yet, nor any question that has just come.
      const isSamePlace = Math.hypot(pageX - last.pageX, pageY - last.pageY) < 30;
      if (view.tag !== last.tag) {
        const rest = isSamePlace ? READ_MS : last.at + READ_MS - Date.now();
        if (isSamePlace || (rest > 0 && (await isAnswer(view)))) await sleep(rest);
      }
      const place = { identifier: 0, pageX, pageY, locationX: 1, locationY: 1, target: view.tag };
      const finger = () => ({ ...place, timestamp: Date.now() });
      const down = finger();
      void emit(view, 'topTouchStart', { ...down, touches: [down], changedTouches: [down] });
      await (typeof stay === 'number' ? sleep(stay) : stay());
      last = { pageX, pageY, tag: view.tag, at: Date.now() };
      await emit(view, 'topTouchEnd', { ...finger(), touches: [], changedTouches: [finger()] });
      // What has only just come allows nothing.
      if (!texts(await look()).includes(TOO_SOON)) return;
      await this.miss(TOO_SOON);
      await this.press(name, role, stay);
    },
    /** Holds a button for longer than it wants, as a busy machine may count the time late. */
    async hold(name: string | RegExp): Promise<void> {
      await get(name, 'button', takesTouch);
      await sleep(READ_MS);
      await this.press(name, 'button', 3000);
    },
    async type(field: string | View, text: string) {
      const view = await get(field, 'textbox');
      await happen('focus', { tag: view.tag });
      await emit(view, 'topChange', { text, eventCount: ++edits });
    },
    /** Where a part stands on the screen. */
    box: async (name: string | RegExp, role?: string) => ask('box', { tag: (await get(name, role)).tag }),
    async submit(field: string | View) {
      const view = await get(field, 'textbox');
      await emit(view, 'topSubmitEditing', { text: view.text });
    },
    /**
     * Drags a finger by [across, down] from a place, or from the middle of what has this name. False when
     * nothing follows it.
     */
    async drag(start: Point | string, [across, down]: Point, speed = 0): Promise<boolean> {
      const from = typeof start === 'string' ? await middleOf(await get(start)) : start;
      const isFollowed = await ask('swipe', { from, to: [from[0] + across, from[1] + down], speed });
      await sleep(300);
      return isFollowed;
    },
    /** Scrolls to this height, or to the end. */
    scroll: ({ tag }: View, y?: number) => ask('scroll', { tag, y }),
    /** Pulls down a list that can be refreshed. */
    refresh: (control: View) => emit(control, 'topRefresh', {}),
    /** Done when the app has gone back, or was left that way, however slow it is. */
    async back() {
      await happen('back', {});
      await look();
    },
    setHeight: (height: number) => happen('height', { height }),
    setDark: (dark: boolean) => happen('dark', { dark }),
    setLanguage: (language: string) => happen('language', { language }),
    /** False while the app doesn't feel it: at a start, that takes a moment. */
    shake: () => ask('shake', {}),
    /** Speaks to the phone, with a pause before it. False while that doesn't listen: a microphone takes a moment to open. */
    say: (said: string) => ask('speech', { said }),
    /** Brings the app to the front, too: the link is there first. */
    async openLink(url: string) {
      const opening = happen('link', { url });
      if (!app.isInFront()) await app.setInFront(true);
      await opening;
    },
    /** Whether the phone shows what is on screen among the apps that were used last. */
    inSwitcher: () => ask('inSwitcher', {}),
    keyboard: () => ask('keyboard', {}),
    /** The notifications that are planned, and those that are shown, with the number on the app's icon. */
    notices: () => ask('notices', {}),
    /** Presses the notification with that title, or one of its buttons, which opens the app. */
    async pressNotice(title: string, button?: string, text?: string) {
      await app.setInFront(true);
      if (!(await ask('pressNotice', { title, button, text }))) {
        const { shown } = await ask('notices', {});
        throw new Error(`Nothing to press: ${JSON.stringify({ title, button, shown }, null, 2)}`);
      }
    },
    /** The server sends a push message: `title` and `message` are what the phone shows of it. */
    push: (data: Record<string, string>) => happen('push', { data }),
    /** These will be chosen in the next picker, instead of nothing. */
    choose: (...files: Choice[]) => happen('choice', { files }),
    /** These will be chosen in the next picker, while the phone ends the app. */
    chooseLate: (...files: Choice[]) => happen('choice', { files, isLate: true }),
    /** Holds a QR code before the camera. */
    async showCode(data: string) {
      const isCamera = ({ view }: Seen) => view.name.endsWith('ExpoCamera');
      const { view } = await until((views) => [...visible(views)].find(isCamera), 'The camera');
      await emit(view, 'topBarcodeScanned', { type: 'qr', data, raw: data, cornerPoints: [], bounds: {} });
    },

    firstModules: () => ask('firstModules', {}),
    /** Ends the app in the middle of everything. Gives what is kept. */
    async kill(): Promise<Kept> {
      const left = await kept();
      end();
      return left;
    },
  };
}
