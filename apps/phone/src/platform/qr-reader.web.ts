import readerCode from 'zxing-wasm/reader/zxing_reader.wasm';

/**
 * Some browsers read codes by themselves. For the others the camera's library has a reader, whose code it would fetch from a
 * foreign address: here it comes with the app.
 */
export async function prepareQrReader(): Promise<void> {
  if ('BarcodeDetector' in globalThis) return;
  const { prepareZXingModule } = await import('barcode-detector/ponyfill');
  prepareZXingModule({ overrides: { locateFile: () => readerCode } });
}
