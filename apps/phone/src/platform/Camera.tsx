import { CameraView } from 'expo-camera';
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { Picture } from './picked-file';
import { prepareQrReader } from './qr-reader';

export interface CameraHandle {
  /** `quality`: from 0 to 1. */
  shoot(quality?: number): Promise<Picture>;
}

interface CameraProps {
  ref: Ref<CameraHandle>;
  /** Called many times a second while a QR code is in sight. */
  onCode?: (text: string) => void;
}

/** What the phone's camera sees. It works as long as this is on screen. */
export function Camera({ ref, onCode }: CameraProps) {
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
      if (!view.current) throw new Error('The camera is closed.');
      return view.current.takePictureAsync({ quality, exif: false, imageType: 'jpg' });
    },
  }));
  return (
    <CameraView
      ref={view}
      facing="back"
      style={StyleSheet.absoluteFill}
      barcodeScannerSettings={QR_CODES}
      onBarcodeScanned={canRead && onCode ? ({ data }) => onCode(data) : undefined}
    />
  );
}

const QR_CODES = { barcodeTypes: ['qr' as const] };
