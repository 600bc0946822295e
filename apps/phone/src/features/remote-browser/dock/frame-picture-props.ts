/*
 * A props type that carries a single frame to draw.
 */
import type { BrowserFrame } from '@ruvo/protocol/computers/remote-browser';

export interface FramePictureProps {
  frame: BrowserFrame;
}
