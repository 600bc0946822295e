import { File, FileMode } from 'expo-file-system';
import { ExpoSpeechRecognitionModule as recognizer } from 'expo-speech-recognition';
import { Platform } from 'react-native';
import type { Recognition, RecognitionHandlers, RecognitionOptions, VoicePermission } from './recognition';
import { soundFormat } from './sound-format';

export const isRecognitionAvailable = (): boolean => recognizer.isRecognitionAvailable();

export const recognizesOnDevice = (): boolean => recognizer.supportsOnDeviceRecognition();

const ANDROID_13 = 33;

/** Whether sound files can be turned into text, too. */
export const TRANSCRIBES_FILES = Platform.OS !== 'android' || Platform.Version >= ANDROID_13;

export const readPermission = (): Promise<VoicePermission> => recognizer.getPermissionsAsync();

export const askPermission = (): Promise<VoicePermission> => recognizer.requestPermissionsAsync();

const VOLUME_EVERY_MS = 100;

function formatOf(uri: string) {
  const file = new File(uri).open(FileMode.ReadOnly);
  try {
    return soundFormat((start, length) => {
      file.offset = start;
      return file.readBytes(length);
    });
  } finally {
    file.close();
  }
}

let sessions = 0;

/** Throws when it can't begin. */
export function startRecognition(
  { lang, continuous, onDevice, audioUri }: RecognitionOptions,
  { onResult, onVolume, onError, onEnd }: RecognitionHandlers,
): Recognition {
  const session = ++sessions;
  /** An iPhone stops music for the microphone, and lets it go on only when it is told. */
  const giveBack = () => {
    if (Platform.OS !== 'ios' || audioUri || session !== sessions) return;
    try {
      recognizer.setAudioSessionActiveIOS(false, { notifyOthersOnDeactivation: true });
    } catch {
      // Something else in the app is heard by now.
    }
  };
  // The whole phone has one recognizer, and what it still tells of an earlier session comes before this one begins.
  let isOurs = false;
  const subscriptions = [
    recognizer.addListener('audiostart', () => {
      isOurs = true;
    }),
    recognizer.addListener('result', ({ results, isFinal }) => {
      if (isOurs) onResult(results[0]?.transcript ?? '', isFinal);
    }),
    recognizer.addListener('volumechange', ({ value }) => onVolume(value)),
    recognizer.addListener('error', ({ error, message }) => {
      if (error === 'aborted') return;
      // It may fail before it has begun.
      isOurs = true;
      onError(error, message);
    }),
    recognizer.addListener('end', () => {
      if (!isOurs) return;
      leave();
      giveBack();
      onEnd();
    }),
  ];
  const leave = () => {
    for (const subscription of subscriptions) subscription.remove();
  };

  try {
    recognizer.start({
      lang,
      continuous,
      interimResults: true,
      requiresOnDeviceRecognition: onDevice,
      addsPunctuation: true,
      volumeChangeEventOptions: { enabled: !audioUri, intervalMillis: VOLUME_EVERY_MS },
      audioSource: audioUri ? { uri: audioUri, ...formatOf(audioUri) } : undefined,
    });
  } catch (error) {
    leave();
    throw error;
  }
  return {
    stop() {
      isOurs = true;
      recognizer.stop();
    },
    abort() {
      leave();
      const end = recognizer.addListener('end', () => {
        end.remove();
        giveBack();
      });
      recognizer.abort();
    },
  };
}
