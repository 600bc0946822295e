export interface FilmProps {
  uri: string;
  label: string;
}
