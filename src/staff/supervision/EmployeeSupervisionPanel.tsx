import { useState } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { Text, View } from '#/ui/kit';
import { backLevel, useNativeBack, useStepBack } from '#/ui/NativeBack';
import { ReadingView } from '#/ui/ReadingView';
import { SectionHead } from '#/ui/SectionHead';
import { told } from './missionFormats';
import { SupervisionButton, supervisionStyle } from './SupervisionLook';
import { SupervisionWorkspace } from './SupervisionWorkspace';
import { readSupervisionContext, type SupervisionScope } from './supervision';
import { supervisionMessage } from './supervisionMessages';
import type { SupervisionContext } from './supervisionRecords';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The account for which the service must answer. */
  actorId?: string;
  mode: SupervisionScope['mode'];
  /** The store that opens first, or the only one whose profiles do. */
  merchantId?: string;
  /** The profile that opens first. */
  profileId?: string;
  /** A register to open at once. */
  registerId?: string;
  onClose(): void;
};

/** The missions of shifts: a store's for whoever manages it, or a worker's own. */
export function EmployeeSupervisionPanel(props: Props) {
  const { mode, merchantId, profileId } = props;
  return <Missions {...props} key={[mode, merchantId, profileId].join(' ')} />;
}

function Missions(props: Props) {
  const { origin, getToken, actorId, mode, merchantId, profileId, onClose } = props;
  const context = useReading({
    about: [origin, getToken, actorId],
    read: () => readSupervisionContext(origin, getToken, actorId),
    afterFailure: 'drop',
  });
  const [picked, pick] = useState<string>();
  const [registerId, openRegister] = useState(props.registerId);
  useNativeBack(true, onClose, backLevel.panel);
  const stepBack = useStepBack(onClose);

  const places = context.value?.available ? placesIn(context.value, mode) : [];
  const asked = mode === 'manager' ? merchantId : profileId;
  const chosen = picked ?? asked ?? (places.length === 1 ? places[0]?.id : undefined);
  const place = places.find(
    (one) =>
      one.id === chosen && (merchantId === undefined || mode === 'manager' || one.merchantId === merchantId),
  );
  // Whoever opened the store or the profile has its own way to another one.
  const isGiven = place !== undefined && (place.id === asked || places.length === 1);

  return (
    <View style={supervisionStyle.root}>
      {place && registerId ? null : (
        <SectionHead onBack={stepBack} title={mode === 'manager' ? 'Controllo PV' : 'La mia supervisione'} />
      )}
      <ReadingView message={(failure) => supervisionMessage(failure, unread)} reading={context}>
        {({ available, actorId: account, writable }) =>
          available ? (
            <>
              {isGiven ? null : (
                <PlaceChoice
                  chosen={chosen}
                  mode={mode}
                  onPick={(id) => {
                    pick(id);
                    openRegister(undefined);
                  }}
                  places={places}
                />
              )}
              {place ? (
                <SupervisionWorkspace
                  contextWritable={writable}
                  getToken={getToken}
                  key={place.id}
                  name={mode === 'manager' && place.id === asked ? undefined : place.name}
                  onRegister={openRegister}
                  registerId={registerId}
                  scope={{
                    origin,
                    actorId: account,
                    merchantId: place.merchantId,
                    mode,
                    profileId: place.profileId,
                    registerId: null,
                  }}
                />
              ) : null}
            </>
          ) : (
            <Text
              message="La supervisione non è disponibile sul servizio."
              style={supervisionStyle.warning}
            />
          )
        }
      </ReadingView>
    </View>
  );
}

type Place = { id: string; name: string; merchantId: string; profileId: string | null };

function placesIn({ merchants, registrations }: SupervisionContext, mode: Props['mode']): Place[] {
  if (mode === 'manager') {
    return merchants.map(({ merchantId, displayName }) => {
      return { id: merchantId, name: displayName, merchantId, profileId: null };
    });
  }
  return registrations.map(({ merchantId, profileId, displayName, merchantName }) => {
    return { id: profileId, name: told(displayName, merchantName), merchantId, profileId };
  });
}

type ChoiceProps = { places: Place[]; mode: Props['mode']; chosen?: string; onPick(id: string): void };

function PlaceChoice({ places, mode, chosen, onPick }: ChoiceProps) {
  if (places.length === 0) {
    return (
      <Text
        message="Nessun profilo o punto vendita disponibile per questo accesso."
        style={supervisionStyle.copy}
      />
    );
  }
  return (
    <>
      <Text
        message={
          mode === 'manager' ? 'Seleziona il punto vendita' : 'Seleziona il tuo profilo e punto vendita'
        }
        style={supervisionStyle.copy}
      />
      <View style={supervisionStyle.row}>
        {places.map(({ id, name }) => (
          <SupervisionButton key={id} label={name} onPress={() => onPick(id)} selected={id === chosen} />
        ))}
      </View>
    </>
  );
}
