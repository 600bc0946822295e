import type { PickedRecording } from './recording';

/** Browsers turn no sound file into text. */
export const pickRecording = async (): Promise<PickedRecording | null> => null;
