import { opensInTab } from './blob-type';

/** Shows a file in a tab of its own. Fails for those that browsers don't show. */
export async function previewFile(uri: string, name: string, mime: string): Promise<void> {
  // A browser opens no tab long after a press: the file took its time to arrive.
  const mayOpen = navigator.userActivation?.isActive ?? true;
  if (!uri.startsWith('blob:') || !opensInTab(name, mime) || !mayOpen)
    throw new Error('It can only be saved.');
  window.open(uri, '_blank', 'noopener');
}
