import { useState } from 'react';
import { NetworkControlPanel } from '#/network/NetworkControlPanel';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Tabs } from '#/ui/Tabs';
import { TextLink } from '#/ui/TextLink';
import { prose } from '#/ui/theme';
import type { ToolView } from './AdminToolPanel';
import { adminControlParams, type ControlKind } from './controlParams';

type Props = Pick<ToolView, 'account' | 'centre'> & { tool: 'order' | 'decay' };

/** Asks for an identifier, then shows what the network's audit knows of it. */
export function ControlLookup({ account, centre, tool }: Props) {
  const { query, searches, openings } = centre.place;
  if (query) return <NetworkControlPanel {...account} initialParams={query} key={searches} />;
  return <IdentifierForm centre={centre} key={openings} tool={tool} />;
}

const kinds = [
  { key: 'walletId', label: 'Wallet' },
  { key: 'merchantId', label: 'Punto vendita' },
] as const;

function IdentifierForm({ centre, tool }: Omit<Props, 'account'>) {
  const { kind, setKind } = centre;
  const [id, setId] = useState('');
  const [isRefused, setRefused] = useState(false);

  function choose(next: ControlKind) {
    setKind(next);
    setId('');
  }

  function look() {
    try {
      centre.audit(adminControlParams(tool, id, kind));
    } catch {
      setRefused(true);
    }
  }

  return (
    <Card title={tool === 'order' ? 'Ordine e commissioni' : 'Scadenze e sottrazioni'}>
      {tool === 'decay' ? <Tabs chosen={kind} onChoose={choose} tabs={kinds} /> : null}
      <Text message={tool === 'order' ? 'ID ordine ZEFO' : decayLabels[kind]} style={prose} />
      <Field
        accessibilityMessage="Identificativo ZEFO"
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={36}
        onChangeText={setId}
        value={id}
      />
      {isRefused ? <Notice message="Inserisci un ID ZEFO valido." /> : null}
      <TextLink message="Consulta →" onPress={look} />
    </Card>
  );
}

const decayLabels: Record<ControlKind, string> = {
  walletId: 'ID wallet ZEFO',
  merchantId: 'ID punto vendita ZEFO',
};
