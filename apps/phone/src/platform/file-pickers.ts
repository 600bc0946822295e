import { pickedName } from '@ruvo/client/files/picked-name';
import { type DocumentPickerAsset, getDocumentAsync } from 'expo-document-picker';
import {
  getPendingResultAsync,
  type ImagePickerAsset,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  requestMediaLibraryPermissionsAsync,
} from 'expo-image-picker';
import { Platform } from 'react-native';
import type { PickedFile, Picture } from './picked-file';

const MOST_PHOTOS = 20;

/** Empty when somebody chose none, as with the others. */
export async function chooseFiles(): Promise<PickedFile[]> {
  const { assets } = await getDocumentAsync({ multiple: true, copyToCacheDirectory: true });
  return (assets ?? []).map(pickedDocument);
}

/** One file, of whatever kind. */
export async function chooseFile(): Promise<PickedFile | undefined> {
  const { assets } = await getDocumentAsync({ copyToCacheDirectory: true });
  return assets?.map(pickedDocument)[0];
}

export async function chooseRecording(): Promise<PickedFile[]> {
  const { assets } = await getDocumentAsync({ type: 'audio/*', copyToCacheDirectory: true });
  return (assets ?? []).map(pickedDocument);
}

/** Android's picker hands over what is chosen, and the app sees nothing else: there is nothing to allow. */
export const mayReadPhotos = async (): Promise<boolean> =>
  Platform.OS === 'android' || (await requestMediaLibraryPermissionsAsync()).granted;

/** In the order in which they were chosen. */
export async function choosePhotos(): Promise<PickedFile[]> {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images', 'videos'],
    allowsMultipleSelection: true,
    orderedSelection: true,
    selectionLimit: MOST_PHOTOS,
    quality: 1,
  });
  return (assets ?? []).map(pickedPhoto);
}

/** Only images, with their sizes. */
export async function choosePictures(limit: number): Promise<Picture[]> {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    allowsMultipleSelection: true,
    orderedSelection: true,
    selectionLimit: limit,
    quality: 1,
  });
  return (assets ?? []).map(({ uri, width, height }) => ({ uri, width, height }));
}

export const mayUseCamera = async (): Promise<boolean> => (await requestCameraPermissionsAsync()).granted;

export async function shootPhoto(): Promise<PickedFile[]> {
  const { assets } = await launchCameraAsync({ mediaTypes: ['images'], quality: 0.9 });
  return (assets ?? []).map(pickedPhoto);
}

/** Android may end the app while its camera or its photos are open. What was chosen there comes once, at the next start. */
export async function choiceLeftBehind(): Promise<PickedFile[]> {
  const left = await getPendingResultAsync();
  return left && 'assets' in left ? (left.assets ?? []).map(pickedPhoto) : [];
}

const pickedDocument = (file: DocumentPickerAsset): PickedFile => ({
  uri: file.uri,
  name: pickedName(file),
  size: file.size,
  mime: file.mimeType,
});

function pickedPhoto(item: ImagePickerAsset): PickedFile {
  const mime = item.mimeType || (item.type === 'video' ? 'video/mp4' : 'image/jpeg');
  return { uri: item.uri, name: pickedName({ ...item, mimeType: mime }), size: item.fileSize, mime };
}
