import { apiDiagnostic, apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { pvLocation } from '#/drivers/pvLocation';
import type { NetworkMapMember } from '#/social/map/mapPoints';
import { NativeNetworkMap } from '#/social/map/NativeNetworkMap';
import { type Player, readSocial } from '#/social/socialView';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { toolPage } from '../../toolPage';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  storeName: string;
  onClose(): void;
};

/** The members around the store who let the signed-in person see where they are. */
export function PVPlayersMapPanel({ origin, getToken, actorId, merchantId, storeName, onClose }: Props) {
  const { t } = useAppPreferences();
  const social = useReading({
    about: [origin, getToken],
    read: (signal) => readSocial(origin, getToken, signal),
    every: 60_000,
    whenSilent: 'leave',
  });
  const { value: position } = useReading({
    about: [origin, actorId, merchantId],
    read: () => pvLocation(origin, getToken, actorId, merchantId),
  });
  useNativeBack(true, onClose, backLevel.panel + 1);
  const { value: view, failure, loading, read } = social;
  const store = position && { ...position, id: merchantId, name: storeName || t('Il tuo locale') };

  return (
    <ScrollView contentContainerStyle={toolPage}>
      <View style={styles.head}>
        <ShellIcon color={colours.good} name="MapPin" size={26} />
        <View style={styles.words}>
          <Text accessibilityRole="header" message="Mappa persone" style={styles.title} />
          <Text message="Persone e punti vendita vicini, aggiornati automaticamente" style={smallPrint} />
        </View>
      </View>
      <View style={styles.badge}>
        <Text message="🛡️ Solo posizioni condivise volontariamente" style={styles.badgeText} />
      </View>
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <Card title="Mappa non disponibile">
          <Text style={prose}>{[apiMessage(failure), apiDiagnostic(failure)]}</Text>
          <Button kind="quiet" message="🔄 Riprova" onPress={read} />
        </Card>
      ) : null}
      {view ? (
        <NativeNetworkMap
          data={{ exportedAt: null, members: view.players.map(pinOf), stores: store ? [store] : [] }}
          mode="social"
        />
      ) : null}
      {view && !view.share.isSharing ? (
        <Text
          message="Tu non stai condividendo la tua posizione: dal tuo profilo puoi attivarla e scegliere chi può vederti."
          style={prose}
        />
      ) : null}
    </ScrollView>
  );
}

function pinOf({ memberId, name, latitude, longitude, relation }: Player): NetworkMapMember {
  return { id: memberId, name, latitude, longitude, level: 0, self: relation === 'self', relation };
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  words: { flex: 1 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  badge: {
    alignSelf: 'flex-start',
    backgroundColor: colours.goodGround,
    borderRadius: radius.round,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  badgeText: { color: colours.good, fontSize: font.small, fontWeight: '700' },
});
