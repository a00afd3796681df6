import { createContext, type ReactNode, useContext, useState } from 'react';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Modal, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, space } from '#/ui/theme';

type Reason = 'order' | 'invite';

type Gate = {
  /** Tells the person that this needs a name and a phone, and offers to add them. */
  requireProfile(reason?: Reason): void;
  openProfile(): void;
};

const ProfileGate = createContext<Gate>({ requireProfile: () => {}, openProfile: () => {} });

export const useProfileRequired = () => useContext(ProfileGate);

export function ProfileRequiredProvider(props: { onOpenProfile(): void; children: ReactNode }) {
  const [reason, setReason] = useState<Reason | null>(null);
  const later = () => setReason(null);
  return (
    <ProfileGate
      value={{
        requireProfile: (asked = 'order') => setReason(asked),
        openProfile: props.onOpenProfile,
      }}
    >
      {props.children}
      <Modal animationType="fade" onRequestClose={later} transparent visible={reason !== null}>
        <View style={styles.backdrop}>
          <View accessibilityViewIsModal style={styles.dialog}>
            <Text accessibilityRole="header" message="Compila il tuo profilo" style={styles.title} />
            <Text
              message={
                reason === 'invite'
                  ? 'Per invitare amici e far crescere la tua rete servono il tuo nome e il tuo numero di telefono.'
                  : 'Per ordinare dal menu online servono il tuo nome e il tuo numero di telefono, così il negozio può contattarti.'
              }
              style={styles.text}
            />
            <Button
              message="Compila ora"
              onPress={() => {
                later();
                props.onOpenProfile();
              }}
            />
            <Button kind="quiet" message="Più tardi" onPress={later} />
          </View>
        </View>
      </Modal>
    </ProfileGate>
  );
}

/** Stands in place of the invite tools while the profile lacks a name or a phone. */
export function ProfileInviteGate() {
  const { requireProfile } = useProfileRequired();
  return (
    <Card>
      <Text
        message="Completa il tuo profilo per invitare amici e far crescere la tua rete."
        style={[styles.text, styles.centred]}
      />
      <Button message="Invita amici" onPress={() => requireProfile('invite')} />
    </Card>
  );
}

export function ProfileBanner({ onDismiss }: { onDismiss(): void }) {
  const { openProfile } = useProfileRequired();
  return (
    <View style={styles.banner}>
      <Pressable accessibilityRole="button" onPress={openProfile} style={styles.bannerText}>
        <Text message="Completa il tuo profilo" style={styles.bannerTitle} />
        <Text
          message="Aggiungi nome e telefono per ordinare online e invitare amici."
          style={styles.bannerLine}
        />
      </Pressable>
      <Pressable
        accessibilityLabel="Chiudi"
        accessibilityRole="button"
        onPress={onDismiss}
        style={styles.close}
      >
        <Text style={styles.cross}>✕</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    backgroundColor: 'rgba(0,0,0,0.6)',
    flex: 1,
    justifyContent: 'center',
    padding: space.xl,
  },
  dialog: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.xl },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  text: prose,
  centred: { textAlign: 'center' },
  banner: {
    alignItems: 'center',
    backgroundColor: colours.accentGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
  },
  bannerText: { flex: 1, gap: 2, padding: space.m },
  bannerTitle: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  bannerLine: { color: colours.muted, fontSize: font.small },
  close: { alignItems: 'center', height: 48, justifyContent: 'center', width: 48 },
  cross: { color: colours.muted, fontSize: font.strong },
});
