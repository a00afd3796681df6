import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { Text, View } from '#/ui/kit';
import { useNativeBack } from '#/ui/NativeBack';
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
  const { origin, getToken, actorId, mode, merchantId, profileId, onClose } = props;
  const context = useReading({
    about: [origin, getToken, actorId, mode, merchantId, profileId],
    read: () => readSupervisionContext(origin, getToken, actorId),
    afterFailure: 'drop',
  });
  useNativeBack(true, onClose, 25);

  return (
    <View style={supervisionStyle.root}>
      <SectionHead onBack={onClose} title={mode === 'manager' ? 'Controllo PV' : 'La mia supervisione'} />
      <ReadingView message={supervisionMessage} reading={context}>
        {(value) =>
          value.available ? (
            <Places {...props} context={value} key={[mode, merchantId, profileId].join(' ')} />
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

/** The stores or profiles to choose from, and the missions of the chosen one. */
function Places({ context, ...props }: Props & { context: SupervisionContext }) {
  const { origin, getToken, mode, merchantId, profileId, registerId } = props;
  const places = placesIn(context, mode);
  const asked = mode === 'manager' ? merchantId : profileId;
  const [chosen, choose] = useState(asked ?? (places.length === 1 ? places[0]?.id : undefined));
  const place = places.find(({ id }) => id === chosen);
  const isWanted = mode === 'manager' || merchantId === undefined || place?.merchantId === merchantId;
  const { actorId, writable } = context;

  return (
    <>
      <Text
        message={
          mode === 'manager' ? 'Seleziona il punto vendita' : 'Seleziona il tuo profilo e punto vendita'
        }
        style={supervisionStyle.copy}
      />
      {places.length === 0 ? (
        <Text
          message="Nessun profilo o punto vendita disponibile per questo accesso."
          style={supervisionStyle.copy}
        />
      ) : null}
      <View style={supervisionStyle.row}>
        {places.map(({ id, name }) => (
          <SupervisionButton key={id} label={name} onPress={() => choose(id)} selected={id === chosen} />
        ))}
      </View>
      {place && isWanted ? (
        <SupervisionWorkspace
          contextWritable={writable}
          getToken={getToken}
          initialRegisterId={registerId}
          key={place.id}
          name={place.name}
          scope={{
            origin,
            actorId,
            merchantId: place.merchantId,
            mode,
            profileId: place.profileId,
            registerId: null,
          }}
        />
      ) : null}
    </>
  );
}
