/*
 * Reads which stores or profiles an account may schedule and leads to the workspace of one of
 * them. The place comes from a pick, from the store given by the caller, or from being the only
 * one; failing these, chips ask for it. Stores and profiles are first brought into one shape, so
 * that the choice works alike for managers and for staff. The chosen place becomes a scope, which
 * is also the key of the workspace, so nothing entered for one place lives on in another.
 */
import { type ReactNode, useState } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import type { Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Chip, lineChip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack, useStepBack } from '#/ui/NativeBack';
import { ReadingView } from '#/ui/ReadingView';
import { SectionHead } from '#/ui/SectionHead';
import { prose, space } from '#/ui/theme';
import { type FixedTab, SchedulingWorkspace } from './SchedulingWorkspace';
import { shiftStyles } from './ShiftParts';
import { readSchedulingContext, type SchedulingScope, schedulingMessage } from './scheduling';
import type { SchedulingContext } from './schedulingRecords';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The account for which the service must answer. */
  actorId?: string;
  /** The store that a manager opens first. */
  merchantId?: string;
  mode: SchedulingScope['mode'];
  onClose(): void;
  /** Stands in another screen, which has its own title and way back, and shows this one view of a person's. */
  fixedTab?: FixedTab;
  /** The way on from there. */
  children?: ReactNode;
};

/** The shifts of the stores that somebody runs, or of the places where they work. */
export function EmployeeSchedulingPanel(props: Props) {
  const { mode, merchantId } = props;
  // Another mode or given store mounts Shifts anew. Without the key an earlier pick would stay and
  // win over the new merchantId.
  return <Shifts {...props} key={`${mode} ${merchantId}`} />;
}

function Shifts(props: Props) {
  const { origin, getToken, actorId, merchantId, mode, onClose, fixedTab, children } = props;
  const { t, preferences } = useAppPreferences();
  const context = useReading({
    about: [origin, getToken, actorId],
    again: [preferences.language],
    read: () => readSchedulingContext(origin, getToken, actorId),
    afterFailure: 'drop',
  });
  const [picked, pick] = useState<string>();
  // With a fixedTab the surrounding screen has its own way back, so this one leaves the back
  // button alone.
  useNativeBack(fixedTab === undefined, onClose, backLevel.panel);
  const stepBack = useStepBack(onClose);

  return (
    <View style={styles.panel}>
      {fixedTab ? null : <SectionHead onBack={stepBack} title="Turni e disponibilità" />}
      <ReadingView message={(failure) => schedulingMessage(failure, unread)} reading={context}>
        {(value) => {
          if (!value.schedulingAvailable) {
            return <Text message="La programmazione turni non è disponibile sul servizio." style={prose} />;
          }
          const places = mode === 'manager' ? storesIn(value) : profilesIn(value);
          const asked = mode === 'manager' ? merchantId : undefined;
          // A pick goes before the given store: with store A given and B picked, B opens. With
          // neither, a single place opens by itself, while two or more leave this undefined and
          // only the chips show.
          const chosen = picked ?? asked ?? (places.length === 1 ? places[0]?.id : undefined);
          // Finds nothing when the given store is not among those of the account; then the choice
          // shows instead of a workspace.
          const place = places.find(({ id }) => id === chosen);
          // The screen around a store's shifts names the store, and has the way to the others.
          const isGiven = place !== undefined && chosen === asked;
          // An empty list also counts as a choice, because PlaceChoice is what tells that there is
          // none. isGiven needs its test of place, since with nothing chosen and nothing asked
          // both ids are undefined and equal.
          const hasChoice = !isGiven && !(place && places.length === 1);
          // The account comes from the answer, not from the props, where it may be missing. The
          // place's own scope adds the store and the profile.
          const scope = place && { origin, actorId: value.actorId, ...place.scope, mode };
          return (
            <>
              {hasChoice ? <PlaceChoice chosen={chosen} mode={mode} onPick={pick} places={places} /> : null}
              {place && scope ? (
                <SchedulingWorkspace
                  contextWritable={value.schedulingWritable && place.isWritable}
                  fixedTab={fixedTab}
                  getToken={getToken}
                  key={JSON.stringify(scope)}
                  name={hasChoice || isGiven || fixedTab ? undefined : place.label(t)}
                  scope={scope}
                >
                  {children}
                </SchedulingWorkspace>
              ) : null}
            </>
          );
        }}
      </ReadingView>
    </View>
  );
}

/**
 * What a store and a profile have in common for the choice. The id is the store's for a manager
 * and the profile's for anyone else, so ids of the two modes must not be mixed.
 */
type Place = {
  id: string;
  label(t: Translate): string;
  scope: Pick<SchedulingScope, 'merchantId' | 'profileId'>;
  isWritable: boolean;
};

/**
 * A null profileId makes the scope that of the store and not of one person. The stores set no
 * limit of their own on writing, so schedulingWritable alone decides.
 */
function storesIn({ schedulingMerchants }: SchedulingContext): Place[] {
  return schedulingMerchants.map(({ id, public_name: name }) => ({
    id,
    label: () => name,
    scope: { merchantId: id, profileId: null },
    isWritable: true,
  }));
}

/**
 * Somebody may be registered in several stores, hence the store's name in the label. Inactive
 * registrations are listed too, and canScheduleSelf decides for each one whether it can be written
 * to.
 */
function profilesIn({ registrations }: SchedulingContext): Place[] {
  return registrations.map(({ profileId, merchantId, displayName, merchantName, ...registration }) => {
    const standing = registration.status === 'active' ? 'Attivo' : 'Non attivo';
    return {
      id: profileId,
      // Only the standing is translated; the names are put in as they are.
      label: (t) => `${displayName} · ${merchantName} · ${t(standing)}`,
      scope: { merchantId, profileId },
      isWritable: registration.canScheduleSelf,
    };
  });
}

type ChoiceProps = { places: Place[]; mode: Props['mode']; chosen?: string; onPick(id: string): void };

/**
 * Nothing is marked as selected while chosen is undefined or matches no place.
 */
function PlaceChoice({ places, mode, chosen, onPick }: ChoiceProps) {
  const { t } = useAppPreferences();
  return (
    <>
      <Text
        message={
          mode === 'manager' ? 'Seleziona il punto vendita' : 'Seleziona il tuo profilo e punto vendita'
        }
        style={prose}
      />
      <View style={shiftStyles.wrapping}>
        {places.map(({ id, label }) => (
          <Chip
            key={id}
            look={lineChip}
            name={label(t)}
            onPress={() => onPick(id)}
            selected={id === chosen}
          />
        ))}
      </View>
      {places.length === 0 ? (
        <Text message="Nessun profilo o punto vendita disponibile per questo accesso." style={prose} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ panel: { gap: space.m } });
