import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { TextLink } from '#/ui/TextLink';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { PastMeetup } from '../meetups';
import { ContactRow } from './ContactRow';
import { type PastContact, pastContacts, toggleBlock } from './pastContacts';

type Props = {
  origin: string;
  getToken: GetToken;
  memberId?: string | null;
  history: PastMeetup[];
  onOpenChat?(conversationId: string): void;
  /** Somebody was blocked, or may write again. */
  onChanged(): Promise<unknown>;
};

/** Whom the member has met, and the way to their chats. */
export function PastContacts({ origin, getToken, memberId, history, onOpenChat, onChanged }: Props) {
  const { t } = useAppPreferences();
  const [showsBlocked, setShowsBlocked] = useState(false);
  const [message, setMessage] = useState('');
  const { busy, run } = useOneAction();
  const contacts = pastContacts(history);
  const blocked = contacts.filter(({ entry }) => entry.blocked);
  if (showsBlocked && blocked.length === 0) setShowsBlocked(false);
  const shown = showsBlocked ? blocked : contacts.filter(({ entry }) => !entry.blocked);

  const toggle = (contact: PastContact) =>
    run(async (leaving) => {
      setMessage('');
      const { text, isDone } = await toggleBlock(contact, { origin, getToken, memberId });
      setMessage(text);
      if (leaving.aborted && !isDone) tellElsewhere(getToken, t, contact.name, text);
      await onChanged();
    });

  return (
    <View style={styles.all}>
      <View style={styles.head}>
        <Text accessibilityRole="header" message="INCONTRI" style={styles.title} />
        {blocked.length > 0 ? (
          <View style={styles.toggle}>
            <ShellIcon color={colours.accentText} name="Shield" size={16} />
            <TextLink
              message={showsBlocked ? 'Mostra attivi' : '{count} bloccati'}
              onPress={() => setShowsBlocked(!showsBlocked)}
              values={{ count: blocked.length }}
            />
          </View>
        ) : null}
      </View>
      <Outcome kind="info" message={message} />
      {shown.length === 0 ? <Nobody /> : null}
      {shown.map((contact) => (
        <ContactRow
          busy={busy}
          contact={contact}
          key={contact.key}
          onOpen={showsBlocked ? undefined : onOpenChat}
          onToggle={toggle}
        />
      ))}
    </View>
  );
}

function Nobody() {
  return (
    <View style={styles.empty}>
      <ShellIcon color={colours.muted} name="Coffee" size={24} />
      <Text
        message="Le persone che incontri di persona resteranno qui per continuare a chattare"
        style={[smallPrint, styles.emptyText]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  all: { gap: space.s },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between', minHeight: 32 },
  title: { color: colours.muted, fontSize: font.small, fontWeight: '800', letterSpacing: 0.5 },
  toggle: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
  empty: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    gap: space.s,
    padding: space.l,
  },
  emptyText: { textAlign: 'center' },
});
