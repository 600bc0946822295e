export interface ZoomControls {
  /** Enlarges the picture by a factor: at once about a point of the screen, or in a smooth move about its middle. */
  zoomBy: (factor: number, at?: { x: number; y: number }) => void;
  moveBy: (by: { x: number; y: number }) => void;
  reset: () => void;
}
