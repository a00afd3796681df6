import { type ReactNode, useState } from 'react';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { OwnBalance } from './transfers/OwnBalance';
import { type Sender, unavailable } from './transfers/sending';
import { TransferForm } from './transfers/TransferForm';
import { TransferReceiptCard } from './transfers/TransferReceiptCard';
import { TransferReview } from './transfers/TransferReview';
import { tellTransfer } from './transfers/tellTransfer';
import type { TransferAccount } from './transfers/transfers';
import { useLateReceipt, useTransfer, useTransferAccount } from './transfers/useTransfer';

type Props = Sender & {
  onClose(): void;
  /** The code of a member who was chosen elsewhere. */
  initialRecipient?: string;
  /** Told when the balance may be another, for whoever shows it beside this. */
  onBalance?(): void;
};

/** Points for another member: whom and how many, the review, and the receipt. */
export function TransferPanel(props: Props) {
  const { value: account, loading, refresh } = useTransferAccount(props);
  const receipt = useLateReceipt();
  const isNewReceipt = useJustChanged(receipt !== undefined);
  function readAgain() {
    void refresh();
    props.onBalance?.();
  }
  if (receipt) {
    return (
      <Page busy={isNewReceipt} onClose={props.onClose} title="Trasferimento completato">
        <TransferReceiptCard {...receipt} />
      </Page>
    );
  }
  if (account) return <Transfer {...props} account={account} refresh={readAgain} />;
  return (
    <Page busy={loading} onClose={props.onClose}>
      {loading ? <Spinner accessibilityMessage="Verifica in corso" /> : <Notice message={unavailable} />}
    </Page>
  );
}

function Transfer(props: Props & { account: TransferAccount; refresh(): void }) {
  const { account, initialRecipient = '', onClose } = props;
  const { t } = useAppPreferences();
  const [recipient, setRecipient] = useState(initialRecipient);
  const [points, setPoints] = useState('');
  const sending = useTransfer({ ...props, tell: (notice) => tellTransfer(notice, t) });
  const { done, transfer, ready, busy, message } = sending;
  const isNewReceipt = useJustChanged(Boolean(done));

  if (done) {
    return (
      <Page busy={busy || isNewReceipt} onClose={onClose} title="Trasferimento completato">
        <TransferReceiptCard {...done} />
        <Notice kind="info" message={message} />
      </Page>
    );
  }
  if (!ready) {
    return (
      <Page busy={!message} message={message} onClose={onClose}>
        {message ? null : <Spinner accessibilityMessage="Verifica in corso" />}
      </Page>
    );
  }
  return (
    <Page attempt={sending.reviews} busy={busy} message={message} onClose={onClose}>
      <OwnBalance {...account} />
      {transfer ? (
        <TransferReview {...sending} transfer={transfer} />
      ) : (
        <TransferForm
          balance={account.balancePoints}
          busy={busy}
          onNotice={sending.setNotice}
          onPoints={setPoints}
          onRecipient={setRecipient}
          onReview={() => sending.review(recipient, points)}
          points={points}
          recipient={recipient}
        />
      )}
    </Page>
  );
}

type PageProps = {
  title?: string;
  busy: boolean;
  message?: string;
  /** With another one the same message is told anew. */
  attempt?: number;
  onClose(): void;
  children: ReactNode;
};

function Page({ title = 'Invia punti', busy, message = '', attempt, onClose, children }: PageProps) {
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <View accessibilityLiveRegion="polite">
          <Heading message={title} />
        </View>
        <Text message="Solo punti del circuito. Nessuna conversione in denaro." style={prose} />
      </View>
      {children}
      <Notice key={attempt} message={message} />
      <Button disabled={busy} kind="quiet" message="Torna indietro" onPress={onClose} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  head: { gap: space.xs },
});
