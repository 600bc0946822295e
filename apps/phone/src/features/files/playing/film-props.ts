export interface FilmProps {
  uri: string;
  label: string;
  /** The browser can't play it. */
  onError: () => void;
}
