/** The colour behind the app: seen where a page is pulled beyond its end. */
export function setWindowBackground(color: string) {
  document.documentElement.style.backgroundColor = color;
}
