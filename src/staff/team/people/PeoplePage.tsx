/*
 * Lays the register out as a full page with a heading, a scrolling body and a way back. The body
 * shows either one person or the lists, and the lists end in either the activation code or
 * PeopleList, according to view. View, person, locks and actions are all read from the register,
 * so switching a tab or opening a person is a call on it and the page redraws from the result. The
 * one thing held here is a ref to the scroller.
 */
import { type ComponentRef, useRef } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { FullPage } from '#/ui/FullPage';
import { type ScrollView, Text, View } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { PageContent } from '#/ui/pageTop';
import { QrPlate } from '#/ui/qr/QrPlate';
import { Written } from '#/ui/Written';
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';
import { teamButtons, teamStyles, teamTabs } from '../../teamStyles';
import { PeopleList } from './PeopleList';
import { PersonCard } from './PersonCard';
import { RefreshButton, RegisterContent } from './RegisterContent';
import { ImportedRequests, JoinRequests } from './RequestCards';
import type { PeopleRegister } from './usePeopleRegister';

type Props = { register: PeopleRegister };

/** The register as a page of its own. */
export function PeoplePage({ register }: Props) {
  // back serves both the close of FullPage and the button in the heading, so the two ways out do
  // the same. waitsForReading takes the refresh button off the page instead of disabling it.
  const { roster, view, back, waitsForReading, person } = register;
  const { t } = useAppPreferences();
  // Shared by PageScroll, which attaches it, and PageContent, which receives it, so that the
  // content is tied to the scroller it is drawn in. Both must be given the same ref.
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  return (
    <FullPage onClose={back}>
      <View style={teamStyles.head}>
        <Text accessibilityRole="header" style={teamStyles.title}>
          {`${t('Team')} · ${t(view === 'activation' ? 'Attivazioni' : 'Persone')}`}
        </Text>
        <Button kind="secondary" look={teamButtons} message="Indietro" onPress={back} />
      </View>
      <PageScroll
        contentContainerStyle={teamStyles.content}
        keyboardShouldPersistTaps="handled"
        ref={page}
        style={teamStyles.screen}
      >
        <PageContent page={page}>
          <Text style={teamStyles.name}>{roster?.merchantName || 'Punto vendita'}</Text>
          <RegisterContent register={register}>
            {person ? <Person person={person} register={register} /> : <Lists register={register} />}
          </RegisterContent>
          {waitsForReading ? null : <RefreshButton register={register} />}
          <Text
            message="Questo percorso gestisce persone e attivazioni. Timbratura personale, regole e disponibilità restano percorsi separati."
            style={teamStyles.detail}
          />
        </PageContent>
      </PageScroll>
    </FullPage>
  );
}

/**
 * Going back calls openPerson without a person; the page draws Lists again once the register has
 * none open.
 */
function Person({ register, person }: Props & { person: EmployeeProfile }) {
  return (
    <>
      <PersonCard person={person} register={register} />
      <Button
        kind="secondary"
        look={teamButtons}
        message="Torna alle persone"
        onPress={() => register.openPerson()}
      />
    </>
  );
}

/**
 * The order here is the order of the tabs. as const keeps each key a literal type, so it can be
 * passed to setView without a cast.
 */
const views = [
  ['people', 'Persone'],
  ['activation', 'Attiva con QR'],
] as const;

/**
 * Both kinds of request stand above the part that depends on view, so they are drawn under either
 * tab. A lock disables adding a person but not the tabs, which leaves the user free to move
 * between the views.
 */
function Lists({ register }: Props) {
  const { view, setView, locked, open } = register;
  return (
    <>
      <View style={teamStyles.tabs}>
        {views.map(([key, name]) => (
          <Chip
            key={key}
            look={teamTabs}
            message={name}
            onPress={() => setView(key)}
            selected={view === key}
          />
        ))}
      </View>
      <Button
        disabled={locked}
        look={teamButtons}
        message="Aggiungi persona"
        onPress={() => open({ kind: 'form' })}
      />
      <ImportedRequests register={register} />
      <JoinRequests register={register} />
      {view === 'activation' ? <Activation register={register} /> : <PeopleList register={register} />}
    </>
  );
}

function Activation({ register }: Props) {
  // Sharing is disabled while the register is loading or stale, and does not look at locked.
  // Neither state hides the code by itself: the plate and its text stay for as long as the roster
  // carries one.
  const { roster, loading, stale, share } = register;
  // Missing both when there is no roster and when the roster has no code. Either way the warning
  // takes the place of the plate, the text and the share button.
  const code = roster?.activationQr;
  return (
    <View style={teamStyles.card}>
      <Text accessibilityRole="header" message="QR Attivazione Dipendente" style={teamStyles.name} />
      <Text
        message="Mostra questo QR alla persona. Dovrà verificare il punto vendita e confermare la richiesta."
        style={teamStyles.text}
      />
      {code ? (
        <>
          <QrPlate accessibilityMessage="QR attivazione dipendente" quietZone={10} size={200} value={code} />
          <Written selectable style={teamStyles.detail}>
            {code}
          </Written>
          <Button
            disabled={loading || stale}
            kind="secondary"
            look={teamButtons}
            message="Condividi codice attivazione"
            onPress={() => void share()}
          />
        </>
      ) : (
        <Text message="QR attivazione non disponibile." style={teamStyles.warning} />
      )}
      <Text
        message="Account → Attivazione Team → scansiona o incolla il codice. La richiesta resta in attesa fino all’approvazione."
        style={teamStyles.detail}
      />
    </View>
  );
}
