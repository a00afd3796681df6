import { useReading } from '#/core/screen/useReading';
import { OperationsPanel } from '#/drivers/department/operations/OperationsPanel';
import type { DriverConsoleScope } from '#/drivers/storeDrivers';
import { payrollMerchantAccess } from '#/member/managementAccess';
import { readPayrollContext } from '#/staff/payroll/payroll';

type Props = DriverConsoleScope & { onClose(): void };

/** The console of a store's drivers and team, with the payroll register for whoever keeps that. */
export function StoreOperations(props: Props) {
  const { origin, getToken, actorId, merchantId } = props;
  const { value: keepsPayroll } = useReading({
    about: [origin, getToken, actorId, merchantId],
    async read() {
      const payroll = payrollMerchantAccess(await readPayrollContext(origin, getToken));
      return payroll?.actorId === actorId && payroll.merchants.some(({ id }) => id === merchantId);
    },
  });
  return <OperationsPanel {...props} payrollAccess={keepsPayroll} />;
}
