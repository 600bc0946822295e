// What people choose in the phone's own pickers, and what its camera sees.
import type { Choice } from '../messages';
import { writeFile } from './disk';
import { SharedRef } from './expo-classes';
import { on } from './host';
import type { Permission } from './permissions';
import { setTimeout } from './timers';
import { emit, viewsNamed, watchCommits } from './views';

/** For the next picker. Without one, people change their minds. */
let chosen: Choice[] = [];
let isLate = false;
/** What the next start, or this one, finds of an earlier picker. */
let late: object | undefined;
let early: object | undefined;

on.choice = (choice) => {
  chosen = choice.files;
  isLate = choice.isLate ?? false;
};

export const lateChoice = () => late;
export const fillChoice = (choice?: object) => {
  early = choice;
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

function pickImages(): Promise<object> {
  const choice = takeImages();
  if (!isLate) return Promise.resolve(choice);
  late = choice;
  return new Promise(() => {});
}

const takeImages = () =>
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

export const imagePicker = (camera: Permission) => ({
  launchImageLibraryAsync: pickImages,
  async launchCameraAsync() {
    if (!camera.isGranted()) throw new Error('Missing camera or camera roll permission');
    return pickImages();
  },
  async getPendingResultAsync() {
    const choice = early ?? null;
    early = undefined;
    return choice;
  },
  getCameraPermissionsAsync: camera.get,
  requestCameraPermissionsAsync: camera.request,
});

const ready = new Set<number>();

// A camera takes pictures some time after it has come on screen.
watchCommits(() => {
  for (const { tag } of viewsNamed('ViewManagerAdapter_ExpoCamera')) {
    if (ready.has(tag)) continue;
    ready.add(tag);
    setTimeout(() => emit(tag, 'topCameraReady'), 100);
  }
});

export const cameraModule = (camera: Permission) => ({
  isModernBarcodeScannerAvailable: true,
  toggleRecordingAsyncAvailable: false,
  // Only browsers have these.
  Type: undefined,
  FlashMode: undefined,
  Picture: class extends SharedRef {},
  getCameraPermissionsAsync: camera.get,
  requestCameraPermissionsAsync: camera.request,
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
