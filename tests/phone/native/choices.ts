// What people choose in the phone's own pickers, and what its camera sees.
import type { Choice } from '../messages';
import { dialogs } from './alerts';
import { writeFile } from './disk';
import { SharedRef } from './expo-classes';
import { on } from './host';

/** For the next picker. Without one, people change their minds. */
let chosen: Choice[] = [];

on.choice = ({ files }) => {
  chosen = files;
};

const CANCELLED = { canceled: true, assets: null };
let copies = 0;

/** Copies what was chosen into the app's folder. */
function take<T>(folder: string, describe: (file: Choice, uri: string) => T) {
  const files = chosen;
  chosen = [];
  if (files.length === 0) return CANCELLED;
  const assets = files.map((file) => {
    const extension = /\.\w+$/.exec(file.name)?.[0] ?? '';
    const uri = writeFile(
      folder,
      `${String(++copies).padStart(36, '0')}${extension}`,
      new Uint8Array(file.size).fill(32),
    );
    return describe(file, uri);
  });
  return { canceled: false, assets };
}

const SIDE = 1000;

const pickImages = async () =>
  take('ImagePicker', ({ name, mime, size }, uri) => ({
    assetId: null,
    type: mime.startsWith('video/') ? 'video' : 'image',
    uri,
    width: SIDE,
    height: SIDE,
    fileName: name,
    fileSize: size,
    mimeType: mime,
  }));

let camera = { status: 'undetermined', granted: false, canAskAgain: true, expires: 'never' };

const askForCamera = (appName: string) =>
  new Promise((resolve) => {
    if (!camera.canAskAgain || camera.granted) return resolve(camera);
    // The question takes the screen from the app.
    on.appState({ state: 'background' });
    const question = {
      title: `Allow ${appName} to take pictures and record video?`,
      message: '',
      buttonPositive: 'While using the app',
      buttonNegative: 'Don’t allow',
    };
    dialogs.showAlert(question, null, (_, button) => {
      const granted = button === dialogs.getConstants().buttonPositive;
      const canAskAgain = camera.status === 'undetermined';
      camera = { ...camera, status: granted ? 'granted' : 'denied', granted, canAskAgain };
      on.appState({ state: 'active' });
      resolve(camera);
    });
  });

export const documentPicker = {
  getDocumentAsync: async () =>
    take('DocumentPicker', ({ name, mime, size }, uri) => ({
      uri,
      name,
      size,
      mimeType: mime,
      lastModified: 0,
    })),
};

export const imagePicker = (appName: string) => ({
  launchImageLibraryAsync: pickImages,
  async launchCameraAsync() {
    if (!camera.granted) throw new Error('Missing camera or camera roll permission');
    return pickImages();
  },
  getCameraPermissionsAsync: async () => camera,
  requestCameraPermissionsAsync: () => askForCamera(appName),
});

export const cameraModule = (appName: string) => ({
  isModernBarcodeScannerAvailable: true,
  toggleRecordingAsyncAvailable: false,
  // Only browsers have these.
  Type: undefined,
  FlashMode: undefined,
  Picture: class extends SharedRef {},
  getCameraPermissionsAsync: async () => camera,
  requestCameraPermissionsAsync: () => askForCamera(appName),
  ViewPrototypes: {
    ExpoCamera: {
      takePicture: async () => ({
        uri: writeFile('Camera', `${++copies}.jpg`, new Uint8Array(50_000).fill(32)),
        width: SIDE,
        height: SIDE,
      }),
    },
  },
});

/** Leaves pictures as they are: nobody looks at them here. */
export const imageManipulator = {
  manipulate: (uri: string) => ({
    resize() {},
    release() {},
    renderAsync: async () => ({
      release() {},
      saveAsync: async () => ({ uri, width: SIDE, height: SIDE }),
    }),
  }),
};
