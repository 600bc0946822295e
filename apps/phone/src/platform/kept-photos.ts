// Photos that somebody has taken and not handed in yet. They outlive the app: where cameras and pickers leave them, the
// system may clear them away.

import { Directory, File, Paths } from 'expo-file-system';

const folder = () => new Directory(Paths.document, 'photos');
const fileOf = (name: string) => new File(folder(), name);

/** Returns the photo's address from then on. */
export function keepPhoto(name: string, uri: string): string {
  try {
    folder().create({ intermediates: true, idempotent: true });
    const file = fileOf(name);
    new File(uri).moveSync(file);
    return file.uri;
  } catch {
    // It can be used all the same, until the app ends.
    return uri;
  }
}

/** The photo's address, or null when it is gone. */
export async function findPhoto(name: string): Promise<string | null> {
  const file = fileOf(name);
  return file.exists ? file.uri : null;
}

export async function deletePhoto(name: string): Promise<void> {
  const file = fileOf(name);
  if (file.exists) file.delete();
}

export async function deletePhotos(): Promise<void> {
  const photos = folder();
  if (photos.exists) photos.delete();
}
