import { Button } from '#/ui/Button';
import { FullPage } from '#/ui/FullPage';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, space } from '#/ui/theme';

/** What was read from a ticket and looked over. */
export type TicketUse = {
  amount: string;
  name: string;
  address: string;
  phone: string;
  /** Of the photo that the phone keeps. */
  fingerprint: string;
  reference: string;
  notes: string;
};

type Props = {
  /** Whose photo it is: the address, the account and the store. */
  scope: string;
  onUse(ticket: TicketUse): void;
  onClose(): void;
};

/** The photo of a ticket. Reading one takes a part of the app that this build doesn't have yet. */
export function TicketCapture({ onClose }: Props) {
  return (
    <FullPage onClose={onClose}>
      <View style={styles.page}>
        <Text accessibilityRole="header" message="Foto ticket" style={styles.title} />
        <Notice kind="info" message="Lettura ticket disponibile nella nuova versione Android." />
        <Button kind="quiet" message="Torna alla cassa" onPress={onClose} />
      </View>
    </FullPage>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
