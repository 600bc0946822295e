/** A sound file that somebody chose, copied to where the app can read it. */
export interface PickedRecording {
  uri: string;
  name: string;
  mime?: string;
  size?: number;
}
