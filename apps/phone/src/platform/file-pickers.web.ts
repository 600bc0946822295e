import { addressOf } from './blob-addresses';
import type { PickedFile, Picture } from './picked-file';

/** A browser shows a picker of its own, and on phones the camera. */
function choose(accept: string, capture?: 'environment', multiple = !capture): Promise<PickedFile[]> {
  const how = { type: 'file', accept, multiple, hidden: true };
  const input = Object.assign(document.createElement('input'), how);
  if (capture) input.capture = capture;
  // Some browsers forget one that isn't on the page.
  document.body.append(input);
  return new Promise<PickedFile[]>((resolve) => {
    input.addEventListener('change', () => resolve(Array.from(input.files ?? [], pickedFile)));
    input.addEventListener('cancel', () => resolve([]));
    input.click();
  }).finally(() => input.remove());
}

const pickedFile = (blob: File): PickedFile => ({
  uri: addressOf(blob, blob.name),
  name: blob.name,
  size: blob.size,
  mime: blob.type,
  blob,
});

export const chooseFiles = () => choose('');
export const chooseFile = async () => (await choose('', undefined, false))[0];
export const chooseRecording = () => choose('audio/*');
export const choosePhotos = () => choose('image/*,video/*');
export const choosePictures = async (_limit: number): Promise<Picture[]> =>
  Promise.all((await choose('image/*')).map(measured));

/** Nothing is decoded for it: many photos at once would fill a phone's memory. */
async function measured({ uri, blob }: PickedFile): Promise<Picture> {
  const picture = new Image();
  await new Promise((known) => {
    picture.onload = picture.onerror = known;
    picture.src = uri;
  });
  return { uri, width: picture.naturalWidth, height: picture.naturalHeight, blob };
}

export const shootPhoto = () => choose('image/*', 'environment');

export const choiceLeftBehind = async (): Promise<PickedFile[]> => [];

/** The browser asks by itself. */
export const mayReadPhotos = async () => true;
export const mayUseCamera = async () => true;
