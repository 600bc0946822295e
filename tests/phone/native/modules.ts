// React Native's modules, and those of libraries that are made like them. To teach this phone another one, read
// its native sources, and give what they give.
import type { Settings } from '../messages';
import { closeDialog, dialogs } from './alerts';
import { nativeAnimated, reanimated } from './animations';
import { readFile } from './disk';
import { gesturesOf } from './gestures';
import { fault, missing, on, run, tell } from './host';
import { installKeyboard } from './keyboard';
import { screenPictures } from './motion';
import { networking, webSockets } from './network';
import { measuring } from './renderer';
import { withState } from './state';
import { asyncStorage, type Storage } from './storage';
import { appTimers, now } from './timers';
import { arrange, boxOf, closeWindow, viewOf } from './views';
import { type NativeModule, watched } from './watched';

const nothing = () => {};

/**
 * This stands outside `installModules` because `isInFront` is exported: notifications take another
 * path when the app is in the background. Only `on.appState` changes it.
 */
let appState = 'active';

export const isInFront = () => appState === 'active';

/** What a phone with a release build doesn't have either. */
const ABSENT = new Set([
  'AccessibilityManager',
  'ActionSheetManager',
  'AsyncLocalStorage',
  'AsyncSQLiteDBStorage',
  'EXDevLauncher',
  'ExpoGo',
  'ExpoUpdates',
  'LinkingManager',
  'ModalManager',
  'NativeAnimatedTurboModule',
  'NativeUnimoduleProxy',
  'PlatformLocalStorage',
  'PushNotificationManager',
  'RNC_AsyncSQLiteDBStorage',
  'RNEdgeToEdge',
  'RNVectorIconsManager',
  'RNVectorIconsModule',
]);

/** The languages that Java knows by their former codes. */
const FORMER_CODES = new Map([
  ['he', 'iw'],
  ['id', 'in'],
  ['yi', 'ji'],
]);

/** A language tag as Java writes it. */
function javaLocale(tag: string): string {
  // "he-IL" becomes "iw_IL", and "zh-Hant-TW" becomes "zh_TW_#Hant". With a script but no region
  // the place is a bare underscore, so "sr-Latn" becomes "sr__#Latn". A tag that the pattern
  // doesn't fit gives an empty string.
  const [, language = '', script, region = ''] = /^(\w+)(?:-(\w{4}))?(?:-(\w+))?$/.exec(tag) ?? [];
  const place = region || script ? `_${region}` : '';
  return `${FORMER_CODES.get(language) ?? language}${place}${script ? `_#${script}` : ''}`;
}

interface Callable {
  emit(event: string, payload: unknown): void;
}

/** The app's own modules that native code may call, each made when it is first called. */
const callable = new Map<string, () => Callable>();

/** Tells the app what happened on the phone. */
export const emitToApp = (event: string, payload?: unknown) =>
  void run(() => callable.get('RCTDeviceEventEmitter')?.().emit(event, payload));

export function installModules({ phone, reactNative }: Settings, { items }: Storage) {
  // These values are fixed for the whole run. The height is left out on purpose: `on.height`
  // changes it, so it has to be read from `phone` each time.
  const { width, scale, fontScale, insets, language, rtl, api } = phone;
  // A function rather than a value, so that constants and events both report the height of the
  // moment.
  const dimensions = () => {
    const window = { width, height: phone.height, scale, fontScale };
    // The same window in pixels. A width of 400 at scale 2 gives 800, with a density of 320;
    // `fontScale` stays as it is.
    const pixels = { ...window, width: width * scale, height: phone.height * scale, densityDpi: 160 * scale };
    return { window, screen: window, windowPhysicalPixels: pixels, screenPhysicalPixels: pixels };
  };
  // A variable of its own, shared by `on.dark`, which sets it, and `getColorScheme`, which reads
  // it at each call.
  let { dark } = phone;

  on.appState = ({ state }) => {
    // The state is set before the app is told, so that a listener that asks for the current state,
    // or a notification that arrives then, already meets the new one.
    appState = state;
    emitToApp('appStateDidChange', { app_state: state });
  };
  on.dark = (now) => {
    dark = now.dark;
    emitToApp('appearanceChanged', { colorScheme: dark ? 'dark' : 'light' });
  };
  on.height = ({ height }) => {
    // The new height has to be in `phone` first: `dimensions` reads it for the event, and
    // `arrange` is handed the same object afterwards.
    phone.height = height;
    emitToApp('didUpdateDimensions', dimensions());
    arrange(phone);
  };
  // The order decides who gets the press: first a dialog, then a window, and the app only if
  // neither of them answers that it closed something.
  on.back = () => void (closeDialog() || closeWindow() || emitToApp('hardwareBackPress'));

  installKeyboard(phone, emitToApp);

  // Spread into the modules that send events. Subscribing does nothing here, because events go out
  // through `emitToApp` whether or not anybody has subscribed.
  const events = { addListener: nothing, removeListeners: nothing };
  const modules: Record<string, NativeModule> = {
    AccessibilityInfo: {
      isReduceMotionEnabled: (hear) => hear(phone.reducedMotion),
      isTouchExplorationEnabled: (hear) => hear(false),
      isAccessibilityServiceEnabled: (hear) => hear(false),
      isInvertColorsEnabled: (hear) => hear(false),
      isGrayscaleEnabled: (hear) => hear(false),
      isHighTextContrastEnabled: (hear) => hear(false),
      getRecommendedTimeoutMillis: (ms, hear) => hear(ms),
      announceForAccessibility: (text) => tell('said', { text }),
      setAccessibilityFocus: nothing,
    },
    Appearance: { ...events, getColorScheme: () => (dark ? 'dark' : 'light'), setColorScheme: nothing },
    AppState: {
      ...events,
      // Read at the time of the call, so an app that asks late gets the present state and not the
      // one from the start.
      getConstants: () => ({ initialAppState: appState }),
      getCurrentAppState: (hear) => hear({ app_state: appState }),
    },
    BlobModule: {
      getConstants: () => ({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'phone.blobs' }),
      addNetworkingHandler: nothing,
      createFromParts: nothing,
      addWebSocketHandler: nothing,
      removeWebSocketHandler: nothing,
      release: nothing,
    },
    DeviceEventManager: { invokeDefaultBackPressHandler: () => tell('left', {}) },
    DeviceInfo: {
      getConstants: () => ({ Dimensions: dimensions(), isEdgeToEdge: true }),
    },
    DialogManagerAndroid: dialogs,
    ExceptionsManager: {
      // The others stand in the log, too.
      reportException: ({ message, isFatal, extraData }) =>
        isFatal && fault('crash', { message, stack: extraData?.rawStack }),
      dismissRedbox: nothing,
    },
    FileReaderModule: { readAsText: async () => '', readAsDataURL: async () => '' },
    FrameRateLogger: {
      beginScroll: nothing,
      endScroll: nothing,
      setContext: nothing,
      setGlobalOptions: nothing,
    },
    I18nManager: {
      getConstants: () => ({
        isRTL: rtl,
        doLeftAndRightSwapInRTL: true,
        localeIdentifier: javaLocale(language),
      }),
      allowRTL: nothing,
      forceRTL: nothing,
      swapLeftAndRightInRTL: nothing,
    },
    ImageLoader: {
      getConstants: () => ({}),
      getSize: async () => ({ width: 1, height: 1 }),
      queryCache: async () => ({}),
    },
    IntentAndroid: {
      // Null stands for a start without a link.
      getInitialURL: async () => phone.link ?? null,
      canOpenURL: async () => true,
      // Nothing is opened. The address is only reported outside, and the promise is fulfilled at
      // once; `openSettings` does the same with a fixed text.
      openURL: async (url) => tell('opened', { url }),
      openSettings: async () => tell('opened', { url: 'the settings' }),
    },
    KeyboardController: {
      ...events,
      getConstants: () => ({ keyboardBorderRadius: 0 }),
      preload: nothing,
      setDefaultMode: nothing,
      setInputMode: nothing,
      setFocusTo: nothing,
      dismiss: nothing,
    },
    KeyboardObserver: events,
    NativeAnimatedModule: nativeAnimated(),
    NativeDOMCxx: {
      ...measuring,
      // A view counts as connected when a box is found for its tag, so this depends on the layout
      // having given it one.
      isConnected: (view) => boxOf(viewOf(view)?.tag) !== undefined,
      getChildNodes: (view) => viewOf(view)?.children.map(({ handle }) => handle) ?? [],
      getParentNode: () => null,
      getTextContent: () => '',
      linkRootNode: (tag) => withState({}, { tag }),
    },
    NativeIdleCallbacksCxx: {
      // Idle work is a timer of 1 ms. The work always hears that 10 ms are left and that it isn't
      // late, so work that checks the remaining time before each piece never sees it run out.
      requestIdleCallback: (work) =>
        appTimers.setTimeout(() => work({ didTimeout: false, timeRemaining: () => 10 }), 1),
      cancelIdleCallback: appTimers.clearTimeout,
    },
    NativeMicrotasksCxx: { queueMicrotask: (work) => void Promise.resolve().then(() => run(work)) },
    NativePerformanceCxx: {
      now,
      // Chosen so that the origin plus `now()` gives the time of day: if `Date.now()` is 5000 and
      // `now()` is 200, the origin is 4800.
      timeOrigin: () => Date.now() - now(),
      reportMark: nothing,
      reportMeasure: nothing,
      getMarkTime: () => 0,
      clearMarks: nothing,
      clearMeasures: nothing,
      getSupportedPerformanceEntryTypes: () => [],
    },
    NativeReactNativeFeatureFlagsCxx: {},
    Networking: { ...events, ...networking(emitToApp, readFile) },
    PlatformConstants: {
      forceTouchAvailable: false,
      getConstants: () => ({
        isTesting: false,
        isDisableAnimations: false,
        reactNativeVersion: reactNative,
        Version: api,
        Release: '15',
        Serial: 'unknown',
        Fingerprint: 'none',
        Model: 'none',
        Brand: 'none',
        Manufacturer: 'none',
        uiMode: 'normal',
      }),
    },
    ReanimatedModule: reanimated(),
    RNCAsyncStorage: asyncStorage(items),
    RNCSafeAreaContext: {
      getConstants: () => ({
        initialWindowMetrics: { insets, frame: { x: 0, y: 0, width, height: phone.height } },
      }),
    },
    RNGestureHandlerModule: gesturesOf(emitToApp),
    RNSModule: {},
    RNViewShot: screenPictures,
    RNSVGRenderableModule: {},
    RNSVGSvgViewModule: {},
    SoundManager: { playTouchSound: nothing },
    SourceCode: { getConstants: () => ({ scriptURL: 'assets://index.android.bundle' }) },
    StatusBarManager: {
      getConstants: () => ({ HEIGHT: insets.top, DEFAULT_BACKGROUND_COLOR: 0 }),
      setColor: nothing,
      setHidden: nothing,
      setStyle: nothing,
      setTranslucent: nothing,
    },
    UIManager: { getConstants: () => ({}) },
    WebSocketModule: { ...events, ...webSockets(emitToApp) },
    WorkletsModule: { installTurboModule: () => true },
  };

  // Keeps the watched form of each module, so that asking twice for a name gives the same object.
  const found = new Map<string, NativeModule>();
  const get = (name: unknown): NativeModule | null => {
    // A proxy is also asked for symbols, which name no module. The names in `ABSENT` give null
    // silently, since the app has to cope without them; any other unknown name is reported below
    // before it gives null.
    if (typeof name !== 'string' || ABSENT.has(name)) return null;
    const module = modules[name];
    if (!module) {
      missing(`the module ${name}`);
      return null;
    }
    if (!found.has(name)) found.set(name, watched(name, module));
    return found.get(name) ?? null;
  };

  Object.assign(globalThis, {
    RN$Bridgeless: true,
    __turboModuleProxy: get,
    nativeModuleProxy: new Proxy({}, { get: (_, name) => get(name) ?? undefined }),
    // Only the maker is stored. The module is made at the first call and then reused, so
    // registering costs nothing and may come before what the module needs is ready. Registering a
    // name again replaces the maker.
    RN$registerCallableModule(name: string, make: () => Callable) {
      let module: Callable | undefined;
      callable.set(name, () => (module ??= make()));
    },
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => ({}),
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
    // Says yes to each name, so a component that isn't known here shows up only when it is used.
    __nativeComponentRegistry__hasComponent: () => true,
    nativeLoggingHook: (text: string, level: number) => tell('log', { text, level }),
  });
}
