import { InPreparation } from '#/ui/InPreparation';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';

/** What opens in the place of the delivery screen. */
export type DeliveryPage =
  | { kind: 'customer' | 'chat' | 'scanner' | 'availability' | 'earnings' | 'drivers' }
  | { kind: 'operations'; merchantId: string };

type Props = { page: DeliveryPage; onScan(code: string): void; onClose(): void };

const preparing = {
  customer: { icon: 'Users', title: 'Cliente e storico' },
  chat: { icon: 'Chat', title: 'Chat' },
  availability: { icon: 'Clock', title: 'Disponibilità' },
  earnings: { icon: 'Euro', title: 'Guadagni' },
  drivers: { icon: 'Driver', title: 'Driver e tariffe' },
  operations: { icon: 'Team', title: 'Driver · Team' },
};

export function OpenDeliveryPage({ page, onScan, onClose }: Props) {
  if (page.kind === 'scanner')
    return <CustomerQRScanner onClose={onClose} onScan={onScan} title="Scansiona QR consegna" />;
  return <InPreparation {...preparing[page.kind]} onBack={onClose} />;
}
