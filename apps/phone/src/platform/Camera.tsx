import { recordOf } from '@ruvo/protocol/values/json-record';
import { CameraView } from 'expo-camera';
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { clock } from './clock';
import type { Picture } from './picked-file';
import { prepareQrReader } from './qr-reader';

export interface CameraHandle {
  /** `quality`: from 0 to 1. */
  shoot(quality?: number): Promise<Picture>;
}

const MOST_TRIES = 30;

interface CameraProps {
  ref: Ref<CameraHandle>;
  /** Called many times a second while a QR code is in sight. */
  onCode?: (text: string) => void;
  /** It can take pictures from now on. */
  onReady?: () => void;
}

/** What the phone's camera sees. It works as long as this is on screen. */
export function Camera({ ref, onCode, onReady }: CameraProps) {
  const view = useRef<CameraView>(null);
  const [canRead, setCanRead] = useState(false);
  useEffect(() => {
    // Without it there are still the pages.
    prepareQrReader().then(
      () => setCanRead(true),
      () => {},
    );
  }, []);
  useImperativeHandle(ref, () => ({
    async shoot(quality = 0.9) {
      for (let tries = 1; ; tries++) {
        if (!view.current) throw new Error('The camera is closed.');
        try {
          return await view.current.takePictureAsync({ quality, exif: false, imageType: 'jpg' });
        } catch (error) {
          // A browser's camera calls itself ready before its first picture has come.
          if (tries === MOST_TRIES || recordOf(error).code !== 'ERR_CAMERA_NOT_READY') throw error;
          await new Promise<void>((resolve) => clock.after(100, resolve));
        }
      }
    },
  }));
  return (
    <CameraView
      ref={view}
      facing="back"
      style={StyleSheet.absoluteFill}
      onCameraReady={onReady}
      barcodeScannerSettings={QR_CODES}
      onBarcodeScanned={canRead && onCode ? ({ data }) => onCode(data) : undefined}
    />
  );
}

const QR_CODES = { barcodeTypes: ['qr' as const] };
