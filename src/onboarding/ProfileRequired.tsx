/*
 * Explains in one shared dialog why an action has to wait, and leads to where that can be mended.
 * The provider keeps the current reason in its state, and components below it set that reason
 * through the context. The dialog's main button closes it and then calls onJoin or onOpenProfile,
 * depending on the reason. Nothing here looks at the profile itself: whoever calls requireProfile
 * or shows the gate or the banner has decided that already.
 */
import { createContext, type ReactNode, useContext, useState } from 'react';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Dialog } from '#/ui/Dialog';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, space } from '#/ui/theme';

/**
 * Each reason needs an entry in words, which the Record type enforces. A new one leads to the
 * profile unless the dialog's button gets a branch for it.
 */
type Reason = 'order' | 'invite' | 'join';

type Gate = {
  /**
   * Says why this can't be done yet, above everything that is open, and leads to where it can be mended: the
   * profile, or the tab "Rete" with the reason "join". `orderGate` tells which of them an order needs.
   */
  requireProfile(reason?: Reason): void;
  openProfile(): void;
};

/**
 * The default does nothing, so a consumer outside the provider still renders and its presses have
 * no effect.
 */
const ProfileGate = createContext<Gate>({ requireProfile: () => {}, openProfile: () => {} });

export const useProfileRequired = () => useContext(ProfileGate);

type ProviderProps = { onOpenProfile(): void; onJoin(): void; children: ReactNode };

export function ProfileRequiredProvider({ onOpenProfile, onJoin, children }: ProviderProps) {
  // Null means that the dialog is closed.
  const [reason, setReason] = useState<Reason | null>(null);
  const later = () => setReason(null);
  // The dialog is rendered while closed too and needs words then, hence the fallback to "order".
  // The table stands further down the module, which works because it is read only at render time,
  // after the module has loaded.
  const { title, text, action } = words[reason ?? 'order'];
  return (
    <ProfileGate
      value={{ requireProfile: (asked = 'order') => setReason(asked), openProfile: onOpenProfile }}
    >
      {children}
      <Dialog onClose={later} title={title} visible={reason !== null}>
        <Text message={text} style={styles.text} />
        <Button
          message={action}
          onPress={() => {
            // Closing first doesn't disturb the check below: reason is the value of this render,
            // so it still reads "join" after the state has been set to null.
            later();
            if (reason === 'join') onJoin();
            else onOpenProfile();
          }}
        />
        <Button kind="quiet" message="Più tardi" onPress={later} />
      </Dialog>
    </ProfileGate>
  );
}

/**
 * Shared by the two reasons that the profile can mend; "join" leads elsewhere and has its own
 * title and action.
 */
const profile = { title: 'Compila il tuo profilo', action: 'Compila ora' };
const words: Record<Reason, { title: string; text: string; action: string }> = {
  order: {
    ...profile,
    text: 'Per ordinare dal menu online servono il tuo nome e il tuo numero di telefono, così il negozio può contattarti.',
  },
  invite: {
    ...profile,
    text: 'Per invitare amici e far crescere la tua rete servono il tuo nome e il tuo numero di telefono.',
  },
  join: {
    title: 'Entra nel circuito ZEFO',
    text: 'Per ordinare online devi far parte del circuito. L’iscrizione è nella scheda Rete; il tuo carrello resta salvato.',
    action: 'Vai all’iscrizione',
  },
};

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

/**
 * Goes straight to the profile without the dialog, as its text already gives the reason. The text
 * and the cross are two pressables side by side, so closing the banner doesn't open the profile as
 * well.
 */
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
        accessibilityMessage="Chiudi"
        accessibilityRole="button"
        onPress={onDismiss}
        style={styles.close}
      >
        <Text style={styles.cross}>✕</Text>
      </Pressable>
    </View>
  );
}

/**
 * The cross is small, so its pressable area is held at 48 by 48.
 */
const styles = StyleSheet.create({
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
