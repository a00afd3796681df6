/*
 * Shows a group's invitation as a QR plate, as selectable text and as a line about its expiry, and
 * offers to send it or to replace it. The panel keeps no state of its own: the invitation comes in
 * with the props, a replacement is asked for through onStep, and its result goes up through
 * onInvite. Replacing goes through a confirmation first, because the code on show stops working.
 */
import { useNow } from '#/core/screen/useNow';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Alert, Share, StyleSheet, Text, View } from '#/ui/kit';
import { QrPlate } from '#/ui/qr/QrPlate';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { inviteCodeShown, inviteExpiry, inviteQrValue, inviteShareText } from '../groupRules';
import { ActionButton } from './ActionButton';
import type { GroupInvite } from './groupClient';
import type { RunStep } from './useGroupCard';

type Props = {
  title: string;
  invite: GroupInvite;
  busy: boolean;
  onStep: RunStep;
  /** Another code has taken the place of the one shown, or may have done so: null. */
  onInvite(invite: GroupInvite | null): void;
};

/** The code with which others enter the group, to show or to send. */
export function InvitePanel({ title, invite, busy, onStep, onInvite }: Props) {
  const { t } = useAppPreferences();
  const now = useNow();
  const { code, expiresAt } = invite;

  // The result is known by whether the callback given to onStep has run. If it ran, onInvite
  // already has the new invitation.
  async function replace() {
    const done = 'Nuovo codice creato: quello di prima non vale più.';
    let isReplaced = false;
    await onStep({ op: 'invite', rotate: true }, done, (another) => {
      isReplaced = true;
      onInvite(another);
    });
    // This has to wait for onStep to settle, or the flag would still be false. Without an answer
    // the old code may be void already, so null takes it away rather than leave a code on show
    // that nobody can use.
    if (!isReplaced) onInvite(null);
  }

  function askForAnother() {
    Alert.alert(t('Creare un nuovo codice?'), t('Il codice attuale smetterà di funzionare.'), [
      { text: t('Annulla'), style: 'cancel' },
      {
        text: t('Nuovo codice'),
        style: 'destructive',
        // The alert does not wait for a promise, so the press starts the replacement and lets it
        // run.
        onPress: () => void replace(),
      },
    ]);
  }

  return (
    <View style={styles.panel}>
      <QrPlate accessibilityMessage="QR del gruppo" quietZone={12} size={168} value={inviteQrValue(code)} />
      <Text
        accessibilityLabel={filled(t('Codice {code}'), { code: [...code].join(' ') })}
        selectable
        style={styles.code}
      >
        {inviteCodeShown(code)}
      </Text>
      <Text style={smallPrint}>{inviteExpiry(expiresAt, now, t)}</Text>
      <View style={styles.actions}>
        <View style={styles.action}>
          <ActionButton
            disabled={busy}
            icon="Share"
            label="Condividi"
            onPress={() => void Share.share({ message: inviteShareText(title, code, t) }).catch(() => {})}
          />
        </View>
        <View style={styles.action}>
          <ActionButton
            disabled={busy}
            icon="Refresh"
            kind="quiet"
            label="Nuovo codice"
            onPress={askForAnother}
          />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { alignItems: 'center', gap: space.s },
  code: { color: colours.text, fontSize: font.hero, fontWeight: '800', letterSpacing: 3 },
  actions: { alignSelf: 'stretch', flexDirection: 'row', gap: space.s },
  action: { flex: 1 },
});
