import type { CommandState } from '#/core/kept/commandRun';
import type { Translate } from '#/i18n/filled';
import type { ChatCommand } from '#/member/chatCommands';
import { Alert } from '#/ui/kit';
import { messagePreview } from '../threadRules';

/** Tells somebody who has left the conversation of a message that did not go out, or may not have. */
export function tellUnsent(
  { confirmed, message, pending }: CommandState<ChatCommand>,
  command: ChatCommand,
  t: Translate,
): void {
  if (confirmed) return;
  const title = pending ? 'Invio da verificare' : 'Invio non eseguito';
  const what = command.action === 'block' ? '' : `${t(previewOf(command))}\n\n`;
  Alert.alert(t(title), `${what}${message}`);
}

function previewOf(command: Exclude<ChatCommand, { action: 'block' }>): string {
  if (command.action === 'media') return messagePreview({ mediaType: command.mediaType, content: '' });
  return `«${messagePreview({ mediaType: null, content: command.text })}»`;
}
