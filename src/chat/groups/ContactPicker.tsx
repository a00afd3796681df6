import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readNetworkSection } from '#/member/sections';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SearchField } from '#/ui/SearchField';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { addableContacts, type GroupContact } from '../groupRules';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The members who are not offered. */
  exclude: string[];
  selected: string[];
  onToggle(memberId: string): void;
  /** How many may be chosen. */
  limit: number;
};

/** So many are seen at a glance. */
const fewContacts = 6;

/** The people whom the member can take into a group. */
export function ContactPicker({ origin, getToken, exclude, selected, onToggle, limit }: Props) {
  const [query, setQuery] = useState('');
  const { value, failure } = useReading({
    about: [origin, getToken],
    read: (signal) => readNetworkSection(origin, getToken, 'chat', signal),
  });
  const contacts = value && addableContacts(value.items, exclude);
  const wanted = query.trim().toLocaleLowerCase('it');
  return (
    <View style={styles.list}>
      {failure ? <Notice message="Contatti non disponibili. Riprova." /> : null}
      {!contacts && !failure ? <Spinner accessibilityMessage="Caricamento contatti" /> : null}
      {contacts?.length === 0 ? (
        <Text
          message="Nessun contatto da aggiungere. Puoi aggiungere le persone con cui hai già una chat, oppure invitarle con il codice del gruppo."
          style={prose}
        />
      ) : null}
      {contacts && contacts.length > fewContacts ? (
        <SearchField label="Cerca un contatto" maxLength={40} onChange={setQuery} text={query} />
      ) : null}
      {contacts
        ?.filter(({ name }) => name.toLocaleLowerCase('it').includes(wanted))
        .map((contact) => {
          const isChosen = selected.includes(contact.memberId);
          return (
            <Contact
              contact={contact}
              isChosen={isChosen}
              isOff={!isChosen && selected.length >= limit}
              key={contact.memberId}
              onPress={() => onToggle(contact.memberId)}
            />
          );
        })}
    </View>
  );
}

type ContactProps = { contact: GroupContact; isChosen: boolean; isOff: boolean; onPress(): void };

function Contact({ contact: { memberId, name }, isChosen, isOff, onPress }: ContactProps) {
  return (
    <Pressable
      accessibilityLabel={name}
      accessibilityRole="checkbox"
      accessibilityState={{ checked: isChosen, disabled: isOff }}
      disabled={isOff}
      onPress={onPress}
      style={[styles.contact, isOff && styles.off]}
    >
      <MemberAvatar id={memberId} name={name} size={38} />
      <Written numberOfLines={1} style={styles.name}>
        {name}
      </Written>
      <View style={[styles.tick, isChosen && styles.chosen]}>
        {isChosen ? <ShellIcon color="#fff" name="Check" size={16} /> : null}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.xs },
  contact: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 52 },
  off: { opacity: 0.45 },
  name: { color: colours.text, flex: 1, fontSize: font.strong },
  tick: {
    alignItems: 'center',
    borderColor: colours.line,
    borderRadius: radius.round,
    borderWidth: 2,
    height: 26,
    justifyContent: 'center',
    width: 26,
  },
  chosen: { backgroundColor: colours.accent, borderColor: colours.accent },
});
