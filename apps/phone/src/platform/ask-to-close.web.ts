/** Has the browser ask before it closes the page or loads it anew. Returns a function that ends that. */
export function askToClose(): () => void {
  const ask = (event: Event) => event.preventDefault();
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}
