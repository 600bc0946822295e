import { Dimensions, PixelRatio, Platform } from 'react-native';

/** The whole screen as it is now: a JPEG in base64, so many pixels wide. */
export async function screenPicture(pixels: number): Promise<string> {
  // Loaded only when needed, as hardly anybody ever reports anything.
  const { captureScreen } = await import('react-native-view-shot');
  const screen = Dimensions.get('window');
  // An iPhone counts in points.
  const width = Platform.OS === 'ios' ? pixels / PixelRatio.get() : pixels;
  const height = Math.round((width * screen.height) / screen.width);
  return captureScreen({ format: 'jpg', quality: 0.5, width, height, result: 'base64' });
}
