import { Fragment, useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Heading } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { InSight } from '#/ui/InSight';
import { ActivityIndicator, Alert, StyleSheet, Text, View } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { SearchField } from '#/ui/SearchField';
import { SectionHead } from '#/ui/SectionHead';
import { prose, space } from '#/ui/theme';
import { ContactCard, SavedContactCard } from './contacts/ContactCard';
import { isSearchable, matchingContacts, useContacts, useMemberSearch } from './contacts/useContacts';
import type { WalletContact } from './walletRecords';

type Props = {
  origin: string;
  getToken: GetToken;
  /** Points can be sent, and contacts changed. */
  enabled: boolean;
  onRecipient(contactId: string): void;
};

/** Whom to send points to: anybody in the circuit, and those who got some before. */
export function WalletContactsPanel(props: Props) {
  const { enabled, onRecipient } = props;
  const [mode, setMode] = useState<'search' | 'contacts'>('search');
  const [query, setQuery] = useState('');
  const contacts = useContacts(props);
  const search = useMemberSearch(props, mode === 'search' ? query : null);
  const { loading, changing } = contacts;
  const isOff = !enabled || changing;

  return (
    <View style={styles.panel}>
      <SectionHead busy={loading || changing} onRead={contacts.read} title="Contatti" />
      <View style={styles.modes}>
        <Chip message="Cerca utente" onPress={() => setMode('search')} selected={mode === 'search'} />
        <Chip message="Contatti salvati" onPress={() => setMode('contacts')} selected={mode === 'contacts'} />
      </View>
      <SearchField
        label="Cerca contatti"
        maxLength={100}
        onChange={setQuery}
        placeholder={mode === 'search' ? 'Nome, email completa o username' : 'Cerca nella rubrica'}
        text={query}
      >
        {loading || changing || search.loading ? (
          <ActivityIndicator accessibilityMessage="Caricamento contatti" style={styles.waiting} />
        ) : null}
      </SearchField>
      {enabled ? null : (
        <Text message="Invii e modifiche ai contatti disattivati in questo ambiente." style={prose} />
      )}
      {contacts.changedId ? null : <Notice message={contacts.problem} />}
      {mode === 'search' ? (
        <FoundMembers
          disabled={isOff}
          failure={search.failure}
          found={search.value}
          isTooShort={!isSearchable(query)}
          onRetry={search.read}
          onSend={onRecipient}
        />
      ) : (
        <SavedContacts contacts={contacts} disabled={isOff} onSend={onRecipient} query={query} />
      )}
    </View>
  );
}

type FoundProps = {
  found?: WalletContact[];
  failure?: unknown;
  isTooShort: boolean;
  disabled: boolean;
  onRetry(): void;
  onSend(contactId: string): void;
};

function FoundMembers({ found, failure, isTooShort, disabled, onRetry, onSend }: FoundProps) {
  if (isTooShort) return <Text message="Inserisci almeno 2 caratteri per cercare." style={prose} />;
  if (failure) return <Failure message={apiMessage(failure)} onRetry={onRetry} />;
  if (found?.length === 0) return <Text message="Nessun utente trovato." style={prose} />;
  return found?.map((member) => (
    <ContactCard contact={member} disabled={disabled} key={member.id} onSend={() => onSend(member.id)} />
  ));
}

type SavedProps = {
  contacts: ReturnType<typeof useContacts>;
  query: string;
  disabled: boolean;
  onSend(contactId: string): void;
};

function SavedContacts({ contacts, query, disabled, onSend }: SavedProps) {
  const { list, loading, change, changedId, problem } = contacts;
  const { t } = useAppPreferences();
  // Favourites go to the top, and somebody else's buttons come under the finger.
  const haveMoved = useJustChanged(
    list?.items.map(({ id, isFavorite }) => id + isFavorite).join() ?? '',
    500,
  );
  if (!list) return null;
  if (list.state !== 'ready') return <Text message={absent[list.state]} style={prose} />;

  const shown = matchingContacts(list.items, query);
  if (shown.length === 0)
    return loading ? null : <Text message={query ? noneFound : noneYet} style={prose} />;

  const remove = (contact: WalletContact) =>
    Alert.alert(t('Rimuovere questo contatto?'), contact.name, [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Rimuovi'), style: 'destructive', onPress: () => change(contact) },
    ]);
  const card = (contact: WalletContact) => (
    <Fragment key={contact.id}>
      <SavedContactCard
        contact={contact}
        disabled={disabled || haveMoved}
        onFavorite={(isFavorite) => change(contact, isFavorite)}
        onRemove={() => remove(contact)}
        onSend={() => onSend(contact.id)}
      />
      {contact.id === changedId && problem ? (
        <InSight>
          <Failure message={problem} onRetry={contacts.read} retryMessage="Aggiorna" />
        </InSight>
      ) : null}
    </Fragment>
  );
  const favourites = shown.filter(({ isFavorite }) => isFavorite);
  const others = shown.filter(({ isFavorite }) => !isFavorite);
  return (
    <>
      {favourites.length > 0 ? <Heading message="Preferiti" /> : null}
      {favourites.map(card)}
      {favourites.length > 0 && others.length > 0 ? <Heading message="Altri contatti" /> : null}
      {others.map(card)}
    </>
  );
}

const absent = {
  not_migrated: 'Rubrica nativa non ancora attivata.',
  not_provisioned: 'Profilo ZEFO non ancora attivo.',
};
const noneFound = 'Nessun contatto trovato.';
const noneYet = 'Nessun contatto salvato. Invia punti a un utente per salvarlo.';

const styles = StyleSheet.create({
  panel: { gap: space.m },
  modes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  waiting: { marginRight: space.m },
});
