// Expo's modules, as far as the app uses them. To teach this phone another one, read its Kotlin sources, and
// give what they give.
import type { Settings } from '../messages';
import { askForFinger } from './alerts';
import { cameraModule, documentPicker, imageManipulator, imagePicker } from './choices';
import { fileSystem, writeFile } from './disk';
import { EventEmitter, NativeModule, SharedObject, SharedRef } from './expo-classes';
import { pictureIsThere } from './first-modules';
import { answers, fault, missing, on, run, tell } from './host';
import { emitToApp } from './modules';
import { accelerometer } from './motion';
import { expoFetch } from './network';
import { createNotifications } from './notifications';
import { calendarModule, contactsModule, locationModule } from './owner-data';
import { permission } from './permissions';
import { speechOutput, speechRecognition } from './speech';
import { type Storage, secureStore } from './storage';
import { type NativeModule as Members, watched } from './watched';

const nothing = async () => {};

function randomBytes<T extends ArrayBufferView>(array: T): T {
  // Writes through the bytes that the view covers, not through its elements. That fills wider
  // types such as Uint32Array completely, and leaves the rest of a larger shared buffer alone.
  const bytes = new Uint8Array(array.buffer, array.byteOffset, array.byteLength);
  for (let at = 0; at < bytes.length; at++) bytes[at] = Math.floor(Math.random() * 256);
  return array;
}

/**
 * 16 bytes give 32 hex digits, cut into 8, 4, 4, 4 and 12. The digits at 12 and 16 are dropped in
 * favour of a fixed 4 and a fixed a, which mark a random UUID of version 4. That is why those two
 * slices begin one digit later.
 */
function uuid(): string {
  const hex = Array.from(randomBytes(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join(
    '',
  );
  return [
    hex.slice(0, 8),
    hex.slice(8, 12),
    `4${hex.slice(13, 16)}`,
    `a${hex.slice(17, 20)}`,
    hex.slice(20),
  ].join('-');
}

/** Views that tell the app something. */
const VIEWS = new Map([
  [
    'ExpoCamera',
    {
      validAttributes: { barcodeScannerEnabled: true },
      directEventTypes: {
        topBarcodeScanned: { registrationName: 'onBarcodeScanned' },
        topCameraReady: { registrationName: 'onCameraReady' },
      },
    },
  ],
]);

/** How well the phone knows its owner. */
const STRONG_BIOMETRICS = 3;

/**
 * Builds the list of modules and puts it behind globalThis.expo, where each module is made when
 * the app first asks for it. Events from outside go to the made ones. What it returns lets the
 * caller get at the notices that should outlive this start.
 */
export function installExpo({ phone, config, kept }: Settings, { secrets }: Storage) {
  let copied = '';
  /** Whether the picture among the last apps shows the screen. */
  let inSwitcher = true;
  let network = {
    type: phone.offline ? 'NONE' : 'WIFI',
    isConnected: !phone.offline,
    isInternetReachable: !phone.offline,
  };
  const fonts = new Set<string>();
  // The camera module and the image picker are given this same object, so they share one
  // permission and one question to the owner.
  const camera = permission(`Allow ${config.name} to take pictures and record video?`);

  // Looks among the modules that were made, so an event for one that the app never asked for is
  // dropped. The map is declared further down: createNotifications gets this function before the
  // map exists and may call it only later.
  const emit = (module: string, event: string, payload: unknown) =>
    void run(() => made.get(module)?.emit(event, payload));
  const notifications = createNotifications(config.name, emit, kept?.notices, phone.pressed);

  /** Null for those that a release build doesn't have. */
  const modules: Record<string, Members | null> = {
    CalendarNext: calendarModule(config.name),
    ExpoApplication: {
      applicationId: config.android.package,
      applicationName: config.name,
      nativeApplicationVersion: config.version,
      nativeBuildVersion: '1',
      androidId: '0',
    },
    ExpoAsset: { downloadAsync: async (url) => url },
    ExpoCalendar: {},
    ExpoCamera: cameraModule(camera),
    ExpoClipboard: {
      async setStringAsync(text) {
        copied = text;
        tell('said', { text: `Copied: ${text}` });
        return true;
      },
      getStringAsync: async () => copied,
      // Copying an empty text leaves the clipboard counted as empty.
      hasStringAsync: async () => copied !== '',
    },
    ExpoContactsNext: contactsModule(config.name),
    ExpoCrypto: {
      getRandomValues: randomBytes,
      getRandomBytes: (count) => randomBytes(new Uint8Array(count)),
      randomUUID: uuid,
    },
    ExpoCryptoAES: {
      EncryptionKey: class extends SharedObject {},
      SealedData: class extends SharedObject {},
    },
    ExpoDevice: {
      isDevice: true,
      brand: 'none',
      manufacturer: 'none',
      modelName: 'none',
      deviceName: 'A phone without a screen',
      deviceType: 1,
      osName: 'Android',
      osVersion: '15',
      platformApiLevel: 35,
      designName: null,
      deviceYearClass: null,
      modelId: null,
      osBuildFingerprint: null,
      osBuildId: null,
      osInternalBuildId: null,
      productName: null,
      supportedCpuArchitectures: null,
      totalMemory: null,
    },
    ExpoDocumentPicker: documentPicker,
    ExpoFetchModule: expoFetch(SharedObject),
    ExpoFontLoader: {
      // Only the name is noted; nothing is loaded. A font loaded twice is listed once.
      loadAsync: async (name) => void fonts.add(name),
      getLoadedFonts: () => [...fonts],
      isLoaded: (name) => fonts.has(name),
      unloadAllAsync: nothing,
      unloadAsync: nothing,
    },
    ExpoFontUtils: {},
    ExpoGo: null,
    ExpoHaptics: {
      selectionAsync: nothing,
      impactAsync: nothing,
      notificationAsync: nothing,
      performHapticsAsync: nothing,
    },
    ExpoImage: {
      Image: class extends SharedRef {},
      ViewPrototypes: {},
      prefetch: async () => true,
      clearMemoryCache: async () => true,
      clearDiskCache: async () => true,
    },
    ExpoImageManipulator: imageManipulator,
    ExpoIntentLauncher: {
      // Only the address is passed on, not the action. The app has its result at once, without
      // waiting for the owner to come back.
      async startActivity(_action, { data }) {
        tell('opened', { url: data });
        return { resultCode: 0 };
      },
    },
    ExpoKeepAwake: { activate: nothing, deactivate: nothing, isAvailableAsync: async () => true },
    ExpoLinearGradient: { ViewPrototypes: {} },
    ExpoLocalAuthentication: {
      getEnrolledLevelAsync: async () => STRONG_BIOMETRICS,
      async authenticateAsync({ promptMessage, disableDeviceFallback, biometricsSecurityLevel }) {
        // Android 9 and 10 refuse to ask for that, which nobody catches.
        const isRefused = [28, 29].includes(phone.api) && !disableDeviceFallback;
        // With api 29, a strong level and the device fallback left on, a crash is reported. From
        // api 30 on the same call passes. The report doesn't end the method: the finger is still
        // asked for afterwards.
        if (isRefused && biometricsSecurityLevel === 'strong')
          fault('crash', new Error('A PIN or strong biometrics'));
        // Both outcomes resolve. A refused finger becomes success: false with an error code, so
        // the app has to look at the result and can't rely on a catch.
        return askForFinger(promptMessage).then(
          () => ({ success: true }),
          () => ({ success: false, error: 'user_cancel' }),
        );
      },
    },
    ExpoLinking: { getLinkingURL: () => phone.link ?? null, clearInitialURL() {} },
    ExpoModulesCoreJSLogger: null,
    ExpoLocation: locationModule(config.name),
    ExpoNetwork: { getNetworkStateAsync: async () => network },
    ...notifications.modules,
    ExpoSecureStore: secureStore(secrets),
    ExpoSpeech: speechOutput((event, payload) => made.get('ExpoSpeech')?.emit(event, payload)),
    ExpoSpeechRecognition: speechRecognition(config.name, (event, payload) =>
      made.get('ExpoSpeechRecognition')?.emit(event, payload),
    ),
    // The file holds the page that was to be printed.
    ExpoPrint: {
      // A fresh id in the name gives each print its own file in the Print folder of the cache.
      printToFileAsync: async ({ html }) => ({
        uri: writeFile('Print', `${uuid()}.pdf`, new TextEncoder().encode(html)),
        numberOfPages: 1,
      }),
    },
    ExpoSharing: { shareAsync: async (url) => tell('said', { text: `Shared: ${url}` }) },
    ExpoSplashScreen: {
      preventAutoHideAsync: async () => true,
      internalPreventAutoHideAsync: async () => true,
      internalMaybeHideAsync: nothing,
      setOptions() {},
      hide: pictureIsThere,
    },
    ExpoSystemUI: { setBackgroundColorAsync: nothing, getBackgroundColorAsync: async () => null },
    ExpoUpdates: null,
    ExpoWebBrowser: {
      dismissBrowser: undefined,
      async openBrowserAsync(url) {
        // Told to the outside and answered straight away, so the promise says nothing about when
        // the page is closed.
        tell('opened', { url });
        return { type: 'opened' };
      },
    },
    ExponentAccelerometer: accelerometer((event, payload) =>
      made.get('ExponentAccelerometer')?.emit(event, payload),
    ),
    ExponentConstants: {
      // Android hands the settings over as text.
      manifest: JSON.stringify(config),
      executionEnvironment: 'bare',
      appOwnership: null,
      name: undefined,
      statusBarHeight: phone.insets.top,
      sessionId: uuid(),
      deviceName: 'A phone without a screen',
      platform: { android: {} },
    },
    ExponentImagePicker: imagePicker(camera),
    FilePreview: null,
    FileSystem: fileSystem,
    NativeModulesProxy: null,
    PhoneKit: null,
    Spotlight: null,
    Switcher: {
      async setHidden(isHidden) {
        // The app says what to hide, the question from outside is what can be seen, hence the
        // negation.
        inSwitcher = !isHidden;
      },
    },
  };
  answers.inSwitcher = () => inSwitcher;

  const made = new Map<string, NativeModule>();
  // Gives undefined for symbols and for modules set to null, which is how the app learns that a
  // release build lacks them. Others are made once and kept, because the app's listeners hang on
  // that one object. An `in` test comes through here as well and so makes the module too.
  const get = (name: string | symbol) => {
    if (typeof name !== 'string' || modules[name] === null) return undefined;
    const known = made.get(name);
    if (known) return known;
    // A name that is not in the list at all is reported, but still gets a module with nothing but
    // the emitter's methods. Null and absent are thus different: null is a deliberate no, and is
    // not reported.
    if (!(name in modules)) missing(`the Expo module ${name}`);
    // The listed members become the object's own and so hide the emitter's. A module that brings
    // its own startObserving or stopObserving replaces the empty one this way.
    const module = Object.assign(new NativeModule(), { __expo_module_name__: name }, modules[name]);
    // What watched returns is what is kept and handed out, so the app listens on the same object
    // on which the events are emitted.
    made.set(name, watched(name, module));
    return made.get(name);
  };

  on.network = (state) => {
    // Only the given fields change: { isConnected: false } leaves the type as it was. A new object
    // is made, so a state that the app got earlier stays what it was. It is in place before the
    // event, so a listener that asks again gets the new state.
    network = { ...network, ...state };
    made.get('ExpoNetwork')?.emit('onNetworkStateChanged', network);
  };
  on.link = ({ url }) => {
    // The link is told on two ways, to Expo's module and as the general url event, since app code
    // may listen to either. getLinkingURL goes on giving the link that the app was started with.
    made.get('ExpoLinking')?.emit('onURLReceived', { url });
    emitToApp('url', { url });
  };

  Object.assign(globalThis, {
    expo: {
      EventEmitter,
      NativeModule,
      SharedObject,
      SharedRef,
      modules: new Proxy({}, { get: (_, name) => get(name), has: (_, name) => get(name) !== undefined }),
      uuidv4: uuid,
      uuidv5: uuid,
      // A view without an entry gets an empty description instead of undefined. One whose events
      // must reach the app needs an entry in VIEWS.
      getViewConfig: (name: string) => VIEWS.get(name) ?? { validAttributes: {}, directEventTypes: {} },
      // Nothing restarts in here. The process outside is told and has to do it.
      reloadAppAsync: async (reason: string) => tell('reload', { reason }),
    },
  });

  return { keptNotices: notifications.keep };
}
