import type { ReactNode } from 'react';
import type { Reading } from '#/core/screen/useReading';
import { sectionAbsence } from '#/member/sectionAbsence';
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';

type Props<Section> = { title: string; reading: Reading<Section>; children(ready: Section): ReactNode };

/** A section of the network's data: what was read of it, or what stands in its way. */
export function SectionCard<Section extends { state: 'ready' | keyof typeof sectionAbsence }>({
  title,
  reading: { value, failure, loading, read },
  children,
}: Props<Section>) {
  return (
    <Card>
      <SectionHead busy={loading} onRead={read} title={title} />
      {loading && !value ? <Spinner accessibilityMessage="Caricamento sezione rete" /> : null}
      {failure ? <Notice message="Dati non disponibili. Riprova." /> : null}
      {value?.state === 'ready' ? children(value) : null}
      {value && value.state !== 'ready' ? <Text message={sectionAbsence[value.state]} style={prose} /> : null}
    </Card>
  );
}
