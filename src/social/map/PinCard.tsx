import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import {
  type OfferType,
  offerCosts,
  offerNames,
  offerSigns,
  offerTo,
  offerTypes,
  spokenCost,
} from '../offers';
import type { MapMode, MapPoint } from './mapPoints';
import { ageLabel } from './positionAge';

type Props = {
  point: MapPoint;
  mode: MapMode;
  now: number;
  busy: boolean;
  onOffer?(person: { id: string; name: string }, type: OfferType): void;
  onClose(): void;
};

/** Whose pin it is, and what the member can offer them. */
export function PinCard({ point, mode, now, busy, onOffer, onClose }: Props) {
  const { preferences } = useAppPreferences();
  const { member, name } = point;
  const other = member && !member.self ? member : null;
  return (
    <View style={styles.card}>
      {member?.self ? (
        <Text message="Tu" style={styles.name} />
      ) : (
        <Written style={styles.name}>{name}</Written>
      )}
      {member?.positionAt ? (
        <Text style={smallPrint}>{ageLabel(member.positionAt, now, preferences.language)}</Text>
      ) : null}
      {mode === 'network' && other ? (
        <Text message="Livello {level}" style={smallPrint} values={{ level: other.level }} />
      ) : null}
      {mode === 'social' && other && onOffer ? (
        <Offers
          busy={busy}
          name={name}
          onOffer={(type) => {
            onOffer({ id: other.id, name }, type);
            onClose();
          }}
        />
      ) : null}
      <TextLink accessibilityMessage="Chiudi dettaglio posizione rete" message="Chiudi" onPress={onClose} />
    </View>
  );
}

type OffersProps = { name: string; busy: boolean; onOffer(type: OfferType): void };

function Offers({ name, busy, onOffer }: OffersProps) {
  const { t } = useAppPreferences();
  return (
    <>
      <Text message="Offri un incontro" style={styles.heading} />
      <View style={styles.offers}>
        {offerTypes.map((type) => (
          <Pressable
            accessibilityLabel={offerTo(name, type, t)}
            accessibilityRole="button"
            accessibilityState={{ disabled: busy }}
            accessibilityValue={{ text: spokenCost(type, t) }}
            disabled={busy}
            key={type}
            onPress={() => onOffer(type)}
            style={[styles.offer, busy && styles.off]}
          >
            <Text style={styles.offerText}>
              {t(offerNames[type])} {offerSigns[type]} {offerCosts[type]}
            </Text>
          </Pressable>
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.xs, padding: space.m },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  heading: { color: colours.text, fontSize: font.small, fontWeight: '700', marginTop: space.xs },
  offers: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  offer: {
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  off: { opacity: 0.5 },
  offerText: { color: '#fff', fontSize: font.small, fontWeight: '700' },
});
