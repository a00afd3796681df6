export type LinkPart = {
  text: string;
  /** The address to open; plain text has none. */
  url?: string;
};

const closing = ".,;:!?]}»”'’";

/** They turn round what follows them: a link would read as another address than the one that it opens. */
const directionMarks = /[\u202a-\u202e\u2066-\u2069]/g;

/** A text cut into links and what stands between them. */
export function linkParts(written: string): LinkPart[] {
  const text = written.replace(directionMarks, '');
  const parts: LinkPart[] = [];
  let end = 0;
  for (const { 0: run, index } of text.matchAll(/(?:https?:\/\/|www\.)[^\s<>"']+/gi)) {
    if (/[a-z0-9@]/i.test(text.charAt(index - 1))) continue;
    const link = withoutClosing(run);
    const url = /^www\./i.test(link) ? `https://${link}` : link;
    if (!canOpen(url)) continue;
    if (index > end) parts.push({ text: text.slice(end, index) });
    parts.push({ text: link, url });
    end = index + link.length;
  }
  if (parts.length === 0) return [{ text: written }];
  if (end < text.length) parts.push({ text: text.slice(end) });
  return parts;
}

/** The punctuation after a link belongs to the sentence, and so does a bracket that the link didn't open. */
function withoutClosing(run: string): string {
  let unopened = run.split(')').length - run.split('(').length;
  let end = run.length;
  for (; end > 0; end--) {
    const last = run.charAt(end - 1);
    if (last === ')' && unopened > 0) unopened--;
    else if (!closing.includes(last)) break;
  }
  return run.slice(0, end);
}

function canOpen(address: string): boolean {
  try {
    const { protocol, hostname, username, password } = new URL(address);
    return /^https?:$/.test(protocol) && hostname.includes('.') && !username && !password;
  } catch {
    return false;
  }
}
