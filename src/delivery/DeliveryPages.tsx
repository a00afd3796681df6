import { DriverChatPanel } from '#/drivers/chat/DriverChatPanel';
import { DriverManagementPanel } from '#/drivers/department/management/DriverManagementPanel';
import { DriverEarningsPanel } from '#/drivers/earnings/DriverEarningsPanel';
import { DriverAvailabilityPanel } from '#/drivers/online/DriverAvailabilityPanel';
import type { DeliveryScope } from '#/drivers/runs/deliveryClient';
import { FullPage } from '#/ui/FullPage';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { DeliveryCustomerPicker } from './door/DeliveryCustomerPicker';
import type { DeliveryCustomer } from './door/deliveryCustomers';
import { StoreOperations } from './store/StoreOperations';

/** What opens in the place of the delivery screen, which goes on behind it. */
export type DeliveryPage =
  | { kind: 'customer' | 'chat' | 'scanner' | 'availability' | 'earnings' | 'drivers' }
  | { kind: 'operations'; merchantId: string };

type Props = {
  page: DeliveryPage;
  scope: DeliveryScope;
  merchantId: string;
  merchantName: string;
  onScan(code: string): void;
  onCustomer(customer: DeliveryCustomer): void;
  onClose(): void;
};

export function OpenDeliveryPage({ page, onScan, ...props }: Props) {
  const { onClose } = props;
  if (page.kind === 'scanner')
    return <CustomerQRScanner onClose={onClose} onScan={onScan} title="Scansiona QR consegna" />;
  return (
    <FullPage onClose={onClose}>
      <Content {...props} page={page} />
    </FullPage>
  );
}

/** Each page scrolls by itself, and has its own way back. */
function Content({ page, scope, merchantId, merchantName, onCustomer, onClose }: Omit<Props, 'onScan'>) {
  const place = { ...scope, merchantId, onClose };
  switch (page.kind) {
    case 'customer':
      return <DeliveryCustomerPicker {...place} onSelect={onCustomer} />;
    case 'availability':
      return <DriverAvailabilityPanel {...place} />;
    case 'earnings':
      return <DriverEarningsPanel {...place} />;
    case 'chat':
      return (
        <DriverChatPanel
          merchantId={merchantId}
          onClose={onClose}
          scope={scope}
          side="driver"
          title={merchantName}
        />
      );
    case 'operations':
      return <StoreOperations {...place} merchantId={page.merchantId} />;
    default:
      return <DriverManagementPanel {...place} />;
  }
}
