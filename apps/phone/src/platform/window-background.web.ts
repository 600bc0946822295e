/** What shows where the app draws nothing: where a page is pulled beyond its end. */
export function setWindowBackground(color: string) {
  document.documentElement.style.backgroundColor = color;
}
