let isPressed = false;
const note = ({ type }: Event) => {
  isPressed = type === 'pointerdown';
};
for (const type of ['pointerdown', 'pointerup', 'pointercancel']) window.addEventListener(type, note, true);

/** A mouse button takes the focus when it goes down. What moves then would slip away from under the click. */
export function afterPress(work: () => void): void {
  if (!isPressed) {
    work();
    return;
  }
  const end = new AbortController();
  const settle = () => {
    end.abort();
    setTimeout(work);
  };
  for (const type of ['pointerup', 'pointercancel'])
    window.addEventListener(type, settle, { signal: end.signal });
}
