import { apiMessage } from '#/core/requests/apiError';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import {
  type PersonalExportPage,
  type PersonalPrivacyView,
  readPersonalExportPage,
} from '#/member/accountViews';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { prose } from '#/ui/theme';
import { checkPage } from './personalExport';

type Consent = Extract<PersonalExportPage, { dataset: 'consents' }>['items'][number];
type Consents = { items: Consent[]; nextCursor: string | null };

type Props = { origin: string; getToken: GetToken; privacy: PersonalPrivacyView; onBack(): void };

/** What the member agreed to, page by page. */
export function ConsentsView({ origin, getToken, privacy, onBack }: Props) {
  const { collectedAt, profile } = privacy;
  const { value, loading, failure, read } = useReading<Consents>({
    about: [origin, getToken, collectedAt],
    read: async (signal, held) => {
      const cursor = held?.nextCursor ?? undefined;
      const page = await readPersonalExportPage(origin, getToken, signal, 'consents', collectedAt, cursor);
      checkPage(page, 'consents', profile.accountId, collectedAt);
      if (page.state !== 'ready') throw new Error('CONSENTS_UNAVAILABLE');
      return { items: [...(held?.items ?? []), ...(page.items as Consent[])], nextCursor: page.nextCursor };
    },
  });
  useNativeBack(true, onBack, backLevel.form);

  return (
    <>
      <TextLink accessibilityMessage="Indietro" message="‹ Privacy e sicurezza" onPress={onBack} />
      <Heading message="Consensi registrati" />
      {value?.items.map((consent) => (
        <ConsentCard key={consent.id} {...consent} />
      ))}
      {value?.items.length === 0 ? (
        <Text message="Nessun consenso registrato in ZEFO." style={prose} />
      ) : null}
      {loading ? <Spinner accessibilityMessage="Caricamento consensi" /> : null}
      {failure ? <Failure message={failureText(failure)} onRetry={read} /> : null}
      {value?.nextCursor ? (
        <Button disabled={loading} kind="quiet" message="Carica altri consensi" onPress={read} />
      ) : null}
    </>
  );
}

function failureText(failure: unknown): string {
  if (codeOf(failure) !== 'CONSENTS_UNAVAILABLE') return apiMessage(failure);
  return 'I consensi non sono leggibili con le abilitazioni correnti.';
}

/** As the phone writes dates, whatever the app's language. */
const written = (instant: string) => new Date(instant).toLocaleString();

function ConsentCard({ documentType, documentVersion, createdAt, withdrawnAt }: Consent) {
  return (
    <Card title={documentType}>
      <Text message="Versione: {version}" style={prose} values={{ version: documentVersion }} />
      <Text message="Registrato: {date}" style={prose} values={{ date: written(createdAt) }} />
      {withdrawnAt ? (
        <Text message="Revocato: {date}" style={prose} values={{ date: written(withdrawnAt) }} />
      ) : (
        <Text message="Nessuna revoca registrata" style={prose} />
      )}
    </Card>
  );
}
