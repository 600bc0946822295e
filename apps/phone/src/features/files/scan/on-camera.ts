/** Colours over the camera's picture, which is dark wherever nobody knows it. The same in both schemes. */
export const ON_CAMERA = {
  text: '#FFFFFF',
  dim: 'rgba(255,255,255,0.78)',
  shade: 'rgba(0,0,0,0.72)',
  glass: 'rgba(255,255,255,0.16)',
  light: '#FFFFFF',
  dark: '#0B0B10',
  amber: '#FFC46B',
} as const;
