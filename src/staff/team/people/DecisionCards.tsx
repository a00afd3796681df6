/*
 * Draws the card for the decision that is open and turns presses and typing into calls on the
 * register. DecisionCard picks the card by kind, and the cards share small parts for the heading,
 * the account, the reason and the buttons. Input goes out through change and comes back in the
 * decision prop, so the choice lives in the register; the state kept here is a press counter.
 * Account cards go on through previewAccount, requests and rejections through decide, and open
 * without an argument leaves the card.
 */
import { useState } from 'react';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { colours, radius, space } from '#/ui/theme';
import type { EmployeeProfile, EmployeeRoster } from '../../lifecycle/employeeRecords';
import { SomeOf } from '../../SomeOf';
import { teamButtons, teamStyles } from '../../teamStyles';
import { candidatesFor, type Decision, markOf } from './decisions';
import { EmployeePersonForm } from './EmployeePersonForm';
import { contactOf } from './peopleOrder';
import { TeamField } from './TeamField';
import type { PeopleRegister } from './usePeopleRegister';

/**
 * Ties a card to one member of the Decision union. Of<'account'>, for example, gives a decision
 * with profile and account, so AccountCard reads them without testing kind again.
 */
type Of<Kind extends Decision['kind']> = {
  register: PeopleRegister;
  decision: Extract<Decision, { kind: Kind }>;
};

/** The one decision that is open. */
export function DecisionCard({ register, decision }: { register: PeopleRegister; decision: Decision }) {
  switch (decision.kind) {
    // The form copies initial into its draft at mount, so the key carries the profile's mark. A
    // new mark, or a move from a person to 'new', makes React mount a fresh form; without the key,
    // text typed for one person would stay in the fields of the next.
    case 'form':
      return (
        <EmployeePersonForm
          boundAccount={decision.profile?.userId ?? null}
          disabled={register.locked}
          initial={decision.profile}
          key={decision.profile ? markOf(decision.profile) : 'new'}
          onClose={() => register.open()}
          onSave={register.save}
        />
      );
    case 'account':
      return <AccountCard decision={decision} register={register} />;
    case 'imported':
      return <ImportedCard decision={decision} register={register} />;
    case 'request':
      return <RequestCard decision={decision} register={register} />;
  }
}

/**
 * Has no decide button: the way forward is the lookup in AccountChoice. With isKnown false the
 * account can be typed or scanned unless the register is locked.
 */
function AccountCard({ register, decision }: Of<'account'>) {
  const { profile, account } = decision;
  return (
    <View style={teamStyles.card}>
      <Head message="Collega account" name={profile.displayName} />
      <Text
        message="Inserisci o scansiona l’UUID operativo dell’account ZEFO. Nome ed email non sono prove di identità."
        style={teamStyles.detail}
      />
      <AccountChoice account={account} isKnown={false} register={register} />
      <Cancel message="Annulla collegamento" register={register} />
    </View>
  );
}

/**
 * The verdict picks the body. Approving needs an account to be looked up, and a profile that
 * already has a userId gets a read-only field; rejecting needs the reason field and goes through
 * decide.
 */
function ImportedCard({ register, decision }: Of<'imported'>) {
  const { profile, verdict, account, reason } = decision;
  return (
    <View style={teamStyles.card}>
      <Head message="Richiesta importata" name={profile.displayName} />
      <Text
        message="Lo storico resta importato. Verifica esplicitamente l’account prima di approvare."
        style={teamStyles.detail}
      />
      {verdict === 'approve' ? (
        <AccountChoice account={account} isKnown={profile.userId !== null} register={register} />
      ) : (
        <>
          <Reason reason={reason} register={register} />
          <Decide register={register} />
        </>
      )}
      <Cancel message="Annulla decisione" register={register} />
    </View>
  );
}

function RequestCard({ register, decision }: Of<'request'>) {
  // The register and the decision both have a field called reason. The register's is renamed lock
  // and shown as a warning; the decision's is the text typed for a rejection.
  const { roster, message, reason: lock, change } = register;
  const { request, verdict, reason } = decision;
  const { t } = useAppPreferences();
  const [presses, setPresses] = useState(0);
  // The ref sits on the view around the decide button. A second press on the new person button
  // leaves profileId as it was but takes presses from 1 to 2, so the hook still receives a changed
  // value.
  const nextStep = usePageTop(presses);
  // Takes back any chosen profile, which Candidates reads as a new person and shows by giving its
  // button the main look.
  function chooseNew() {
    change({ profileId: '' });
    setPresses(presses + 1);
  }
  return (
    <View style={teamStyles.card}>
      <Head
        message={verdict === 'approve' ? 'Approva richiesta' : 'Rifiuta richiesta'}
        name={request.displayName}
      />
      <Text selectable style={teamStyles.detail}>
        {named(t, 'Account', request.accountId)}
      </Text>
      {verdict === 'reject' ? (
        <Reason reason={reason} register={register} />
      ) : roster ? (
        <Candidates decision={decision} onNewPerson={chooseNew} register={register} roster={roster} />
      ) : null}
      {message ? <Text accessibilityRole="alert" message={message} style={teamStyles.error} /> : null}
      {lock ? <Text message={lock} style={teamStyles.warning} /> : null}
      <View ref={nextStep}>
        <Decide register={register} />
      </View>
      <Cancel message="Annulla decisione" register={register} />
    </View>
  );
}

type CandidatesProps = Of<'request'> & { roster: EmployeeRoster; onNewPerson(): void };

/** Whether whoever asks to join is somebody new, or who of the staff they are. */
function Candidates({ register, decision, roster, onNewPerson }: CandidatesProps) {
  const { locked } = register;
  const { request, profileId: chosen } = decision;
  const candidates = candidatesFor(request, roster);
  // With nobody to choose from, the whole choice is left out and the card goes straight to its
  // decide button. Otherwise the new person button is offered if the request has no profile of its
  // own yet.
  if (candidates.length === 0) return null;
  return (
    <>
      <Text
        message="Scegli una nuova persona o un profilo esistente verificato. Nessuna unione automatica."
        style={teamStyles.detail}
      />
      {request.profileId === null ? (
        <Button
          disabled={locked}
          kind={chosen ? 'secondary' : 'main'}
          look={teamButtons}
          message="Crea una nuova persona nel team"
          onPress={onNewPerson}
        />
      ) : null}
      <SomeOf
        chosen={chosen}
        items={candidates.map((person) => ({ id: person.profileId, name: person.displayName, person }))}
      >
        {(shown) => (
          <View accessibilityRole="radiogroup" style={styles.candidates}>
            {shown.map(({ id, person }) => (
              <Candidate isChosen={id === chosen} key={id} person={person} register={register} />
            ))}
          </View>
        )}
      </SomeOf>
    </>
  );
}

type CandidateProps = { register: PeopleRegister; person: EmployeeProfile; isChosen: boolean };

/**
 * A press sends just the profileId, and the tick appears once that id comes back as the chosen
 * one. As a single id is held, choosing another candidate unticks the first.
 */
function Candidate({ register: { locked, change }, person, isChosen }: CandidateProps) {
  const { t } = useAppPreferences();
  const { profileId, displayName } = person;
  return (
    <Pressable
      accessibilityLabel={`${t('Collega al profilo esistente')} ${displayName}`}
      accessibilityRole="radio"
      accessibilityState={{ checked: isChosen, disabled: locked }}
      disabled={locked}
      onPress={() => change({ profileId })}
      style={[styles.candidate, isChosen && styles.chosen, locked && teamStyles.disabled]}
    >
      <Text style={teamStyles.text}>{`${displayName} · ${t(contactOf(person))}`}</Text>
    </Pressable>
  );
}

function Head({ message, name }: { message: string; name: string }) {
  const { t } = useAppPreferences();
  return (
    <Text accessibilityRole="header" style={teamStyles.name}>
      {`${t(message)} · ${name}`}
    </Text>
  );
}

type AccountProps = { register: PeopleRegister; account: string; isKnown: boolean };

/** An account by its code or its id. The one that somebody has already is only looked up again. */
function AccountChoice({ register, account, isKnown }: AccountProps) {
  // A known account closes the field and the scanner but not the lookup, so it can be checked and
  // not swapped. With locked false and isKnown true, the verify button is the one control that
  // works, on the account passed in.
  const { locked, change, previewAccount, setScanning } = register;
  return (
    <>
      <TeamField
        autoCapitalize="none"
        autoCorrect={false}
        editable={!locked && !isKnown}
        label="UUID account ZEFO"
        onChangeText={(text) => change({ account: text })}
        value={account}
      />
      <Button
        disabled={locked}
        look={teamButtons}
        message="Verifica account"
        onPress={() => previewAccount(account)}
      />
      <Button
        disabled={locked || isKnown}
        kind="secondary"
        look={teamButtons}
        message="Scansiona account"
        onPress={() => setScanning(true)}
      />
    </>
  );
}

function Reason({ register, reason }: { register: PeopleRegister; reason: string }) {
  return (
    <TeamField
      editable={!register.locked}
      label="Motivo del rifiuto"
      maxLength={500}
      multiline
      onChangeText={(text) => register.change({ reason: text })}
      value={reason}
    />
  );
}

/**
 * Hands over no reason or profile, so the register must already hold them; that is why they are
 * written through change as they are entered.
 */
function Decide({ register }: { register: PeopleRegister }) {
  return (
    <Button
      disabled={register.locked}
      look={teamButtons}
      message="Verifica decisione"
      onPress={register.decide}
    />
  );
}

/**
 * Not tied to locked, so a card can still be left while decide is disabled.
 */
function Cancel({ register, message }: { register: PeopleRegister; message: string }) {
  return <Button kind="secondary" look={teamButtons} message={message} onPress={() => register.open()} />;
}

/**
 * Candidate lists chosen after candidate, so its two colours win while the border width, padding
 * and minimum height stay.
 */
const styles = StyleSheet.create({
  candidates: { gap: space.s },
  candidate: {
    backgroundColor: colours.raised,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: 48,
    padding: space.m,
  },
  chosen: { backgroundColor: colours.accentGround, borderColor: colours.accent },
});
