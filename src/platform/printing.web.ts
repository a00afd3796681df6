/** Prints the document alone, not the page around it. */
export async function printHtml(html: string): Promise<void> {
  const frame = document.createElement('iframe');
  frame.style.cssText = 'border:0;height:0;position:fixed;width:0';
  frame.srcdoc = html;
  // Listened for before the frame joins the page, or its load could be missed.
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
  document.body.append(frame);
  await loaded;
  const page = frame.contentWindow;
  if (!page) throw new Error('PRINT_UNAVAILABLE');
  // The frame must outlive the print window, so it goes only once that has closed.
  page.addEventListener('afterprint', () => frame.remove());
  page.print();
}
