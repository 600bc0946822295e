// Runs before the app's code, and makes a phone of a bare JavaScript engine: it plays what React Native finds there.
import { dialogViews, pressInDialog } from './alerts';
import { fillChoice, lateChoice } from './choices';
import { filesOnDisk, fillDisk } from './disk';
import { installExpo } from './expo';
import { noteModules } from './first-modules';
import { focus } from './focus';
import { answers, fault, missing, on, toBytes, wait } from './host';
import { installIntl } from './intl';
import { installModules } from './modules';
import { rendererFor } from './renderer';
import { snapshot } from './snapshot';
import { storageOf } from './storage';
import { appTimers } from './timers';
import { boxOf, emit, scrollTo, viewWith } from './views';
import { installWorklets } from './worklets';

interface Hermes {
  hasPromise: () => boolean;
  getRuntimeProperties: () => object;
  enablePromiseRejectionTracker?: (options: {
    allRejections: boolean;
    onUnhandled: (id: number, error: unknown) => void;
  }) => void;
}

interface Global {
  HermesInternal?: Hermes;
  TextEncoder?: unknown;
  RN$AppRegistry: { runApplication: (name: string, options: object) => void };
}

const global = globalThis as unknown as Global;
/**
 * The settings are read first, because the storage, the disk, the choice and the installers below
 * are all filled from them.
 */
const settings = wait('settings', {});
const storage = storageOf(settings.kept);
fillDisk(settings.kept?.files);
fillChoice(settings.kept?.choice);

// React Native asks by this name whether the engine has promises.
global.HermesInternal ??= { hasPromise: () => true, getRuntimeProperties: () => ({}) };
// The call is optional, since the object put in place just above has no such tracker. On an engine
// without one, rejections go unreported here.
global.HermesInternal.enablePromiseRejectionTracker?.({
  allRejections: true,
  onUnhandled: (_id, error) => fault('unhandled rejection', error),
});

/** Half a character, which UTF-8 can't write. */
const HALF = /[\ud800-\udbff](?![\udc00-\udfff])|(?<![\ud800-\udbff])[\udc00-\udfff]/g;
global.TextEncoder ??= class TextEncoder {
  /**
   * `encodeURIComponent` writes each UTF-8 byte as %XX, and `unescape` makes one character of
   * each: "é" becomes "%C3%A9", then two characters with the codes 0xC3 and 0xA9. A lone half
   * would make `encodeURIComponent` throw, so U+FFFD takes its place first.
   */
  encode = (text = '') => toBytes(unescape(encodeURIComponent(text.replace(HALF, '\ufffd'))));
};

installIntl(settings.phone);
installWorklets(settings.worklets);
Object.assign(globalThis, { global: globalThis, ...appTimers });
installModules(settings, storage);
const { keptNotices } = installExpo(settings, storage);
Object.assign(globalThis, { nativeFabricUIManager: rendererFor(settings.phone, missing) });
noteModules();

on.start = () =>
  global.RN$AppRegistry.runApplication('main', {
    rootTag: 11,
    initialProps: {},
    fabric: true,
    concurrentRoot: true,
  });
// Views have tags above 0. All other tags go to the dialogs, which react only to the end of a
// touch; their other events are dropped.
on.event = ({ tag, type, payload }) => {
  if (tag > 0) emit(tag, type, payload);
  else if (type === 'topTouchEnd') pressInDialog(tag);
};
on.focus = ({ tag }) => focus(tag);
answers.snapshot = () => [...snapshot(), ...dialogViews()];
answers.box = ({ tag }) => boxOf(tag);
answers.scroll = ({ tag, y }) => {
  scrollTo(viewWith(tag), y);
};
// What is given here has the shape of `settings.kept`, from which the lines above fill the
// storage, the disk and the choice at a start. A new kind of kept state needs both sides.
answers.kept = () => ({
  items: [...storage.items],
  secrets: [...storage.secrets],
  files: filesOnDisk(),
  notices: keptNotices(),
  choice: lateChoice(),
});
