import type { ChatRow, ThreadMessage } from '../threadRules';

const lineHeight = 21;
const charactersOfALine = 38;

/**
 * How high a row will be, nearly: the closer this comes, the less has to move, and be painted again, once the row
 * is drawn and measured.
 */
export function expectedHeight(row: ChatRow): number {
  if (row.kind !== 'message') return 40;
  const { message, first } = row;
  if (message.mediaType === 'system') return 32;
  const sender = first && !message.mine ? 17 : 0;
  return 39 + contentHeight(message) + (first ? 5 : 0) + sender + (hasReactions(message) ? 26 : 0);
}

function contentHeight({ content, deleted, mediaType }: ThreadMessage): number {
  const lines = (content ?? '').split('\n').map((line) => Math.ceil(line.length / charactersOfALine) || 1);
  const text = content || deleted ? lineHeight * lines.reduce((all, some) => all + some, 0) : 0;
  if (deleted || mediaType !== 'image') return Math.max(text, lineHeight);
  return 170 + text;
}

const hasReactions = ({ reactions = [] }: ThreadMessage) => reactions.length > 0;
