/*
 * Lists the pending applications to open a store and lets an administrator approve or reject each
 * with a written reason. A button on a card stores the application and the decision as the review,
 * which opens the reason sheet; confirming there sends it through a client of its own. Success
 * closes the sheet, shows a notice and reads the list again, while a refusal stays in the open
 * sheet. The list is also read again when applications change elsewhere in the app.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useReading } from '#/core/screen/useReading';
import { onPvApplicationsChanged } from '#/merchant/application/applicationChanges';
import {
  applicationsIn,
  createPvApplicationApi,
  type PvApplication,
  type PvDecision,
  pvApplicationMessage,
  pvReadMessage,
} from '#/merchant/application/applicationClient';
import { emojiOf } from '#/merchant/application/applicationForm';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { afterSending, useConfirmed } from '../useAdminCommand';
import { ReasonSheet } from './ReasonSheet';
import { joined } from './storeManagement';

type Props = { origin: string; getToken: GetToken };
/**
 * The application and the decision are held together, so the sheet can't show the wording of one
 * decision and send the other.
 */
type Review = { application: PvApplication; decision: PvDecision };

/**
 * Keyed by the decision, so sheets[decision] gives the sheet's wording and the notice that
 * follows. A new decision needs its own entry here.
 */
const sheets = {
  approve: {
    title: 'Approva candidatura',
    placeholder: 'Note di approvazione (min. 5 caratteri)',
    done: 'Candidatura approvata',
  },
  reject: {
    title: 'Rifiuta candidatura',
    placeholder: 'Motivo del rifiuto (min. 5 caratteri)',
    done: 'Candidatura rifiutata',
  },
};

/** The members who want to open a store, and wait for a decision. */
export function PvApplicationsQueue({ origin, getToken }: Props) {
  // Set means the sheet is open; undefined means it is closed.
  const [review, setReview] = useState<Review>();
  // Kept apart from notice: a refusal is shown inside the sheet, where the reason can be
  // corrected, and a success above the list once the sheet is gone.
  const [refusal, setRefusal] = useState('');
  const [notice, setNotice] = useState('');
  const client = useAdminClient(createPvApplicationApi, origin, getToken);
  const { value, failure, loading, read, refresh } = useReading({
    about: [origin, getToken],
    // The client is asked for at each reading, and applicationsIn turns its raw reply into the
    // list.
    read: async () => applicationsIn(await client().pending()),
    on: onPvApplicationsChanged,
    onReturn: 60_000,
  });
  const { busy: isDeciding, confirm } = useConfirmed({
    getToken,
    tool: 'applications',
    message: afterSending(pvApplicationMessage),
  });
  // Cards are locked during a reading as well as during a decision. The sheet goes by isDeciding
  // alone, so a reading in the background doesn't block a reason being written.
  const busy = loading || isDeciding;

  function open(next: Review) {
    // Clears what was said about an earlier application, which would otherwise greet the next one
    // in its sheet.
    setRefusal('');
    setReview(next);
  }

  // Takes the review as an argument, so the callback below works with the one that was confirmed
  // and not with whatever the state holds later.
  function decide({ application, decision }: Review, reason: string) {
    setRefusal('');
    setNotice('');
    void confirm(
      () => sendReview(origin, getToken, application.id, decision, reason),
      async (failed) => {
        // failed holds the text of the refusal, and is empty after a success. On a refusal the
        // review stays set, so the sheet remains open.
        if (failed) {
          // Another administrator may have decided meanwhile.
          void refresh();
          return setRefusal(failed);
        }
        setNotice(sheets[decision].done);
        setReview(undefined);
        // Comes after the sheet is closed, so the administrator doesn't wait for the list; the
        // decided application leaves it once the new reading is in.
        await read();
      },
    );
  }

  // Before the first result there is neither a title nor a list. After a failed first reading the
  // queue does show, with the failure and its retry.
  if (!value && !failure) return loading ? <Spinner accessibilityMessage="Caricamento" /> : null;
  return (
    <View style={styles.queue}>
      <Title count={value?.length} />
      <Failure message={failure ? pvReadMessage(failure) : ''} onRetry={read} />
      <Outcome kind="good" message={notice} />
      {value?.length === 0 ? <Text message="Nessuna candidatura da esaminare." style={prose} /> : null}
      {value?.map((application) => (
        <ApplicationCard
          application={application}
          busy={busy}
          key={application.id}
          onDecide={(decision) => open({ application, decision })}
        />
      ))}
      {review ? (
        <ReasonSheet
          busy={isDeciding}
          label="Motivo"
          onClose={() => setReview(undefined)}
          onConfirm={(reason) => decide(review, reason)}
          placeholder={sheets[review.decision].placeholder}
          refusal={refusal}
          severe={review.decision === 'reject'}
          subject={review.application.store_name}
          title={sheets[review.decision].title}
        />
      ) : null}
    </View>
  );
}

/** By a client of its own: what was confirmed goes on when the queue closes. */
async function sendReview(origin: string, getToken: GetToken, ...review: [string, PvDecision, string]) {
  const sender = createPvApplicationApi(origin, getToken);
  try {
    // The await matters: without it, finally would close the sender while the review was still on
    // its way. A failure still reaches the caller after the close.
    await sender.review(...review);
  } finally {
    sender.close();
  }
}

/**
 * The count is undefined when nothing could be read, and the bare title shows. An empty list still
 * shows "(0)", so "none" and "unknown" stay apart.
 */
function Title({ count }: { count?: number }) {
  const { t } = useAppPreferences();
  const title = t('Nuove Candidature PV');
  return (
    <Written accessibilityRole="header" style={styles.title}>
      {count === undefined ? title : `${title} (${count})`}
    </Written>
  );
}

type CardProps = { application: PvApplication; busy: boolean; onDecide(decision: PvDecision): void };

function ApplicationCard({ application, busy, onDecide }: CardProps) {
  const { t } = useAppPreferences();
  // The applicant's account address and the one given for the store are separate fields, so the
  // former is renamed and later printed with its own label.
  const { email, applicant_email: account, company_number: number } = application;
  // The optional parts use && so that a missing number or account leaves no lone label behind. The
  // no-break space keeps a label on the same line as its value. Lines that come out empty are
  // filtered out before joining, so they leave no gap on the card.
  const lines = [
    joined(application.business_name, application.vat_number, number && `BCE\u00a0${number}`),
    `${application.address}, ${application.city}`,
    joined(application.owner_name, application.phone),
    joined(email, account && `${t('account')}\u00a0${account}`),
  ];
  const name = `${emojiOf(application.category)} ${application.store_name}`;
  return (
    <Card>
      <Written style={styles.name}>{name}</Written>
      <Written style={smallPrint}>{lines.filter(Boolean).join('\n')}</Written>
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button disabled={busy} kind="quiet" message="Rifiuta" onPress={() => onDecide('reject')} />
        </View>
        <View style={styles.button}>
          <Button disabled={busy} message="Approva" onPress={() => onDecide('approve')} />
        </View>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  queue: { gap: space.m },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  buttons: { flexDirection: 'row', gap: space.s },
  button: { flex: 1 },
});
