/** Browsers save a PDF from their print dialog. Nothing in the page runs. */
export async function sharePdf(html: string, _name: string, _title: string): Promise<void> {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  // Some browsers print nothing of what isn't laid out.
  frame.style.cssText = 'position:fixed;width:1px;height:1px;border:0;opacity:0';
  frame.inert = true;
  frame.srcdoc = html;
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
  document.body.append(frame);
  await loaded;
  // Some browsers print only after this call has returned.
  frame.contentWindow?.addEventListener('afterprint', () => frame.remove(), { once: true });
  frame.contentWindow?.print();
}
