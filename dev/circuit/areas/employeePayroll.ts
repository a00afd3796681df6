import type { Call, Circuit, Reply, Resource } from '../machine/call';
import { managedStores } from '../town/staff';

/** The stores' payroll registers: who may open which. */
export const employeePayroll: Resource = {
  paths: ['/api/mobile/v1/employee-payroll'],
  answer({ person, body }: Call, circuit: Circuit): Reply | null {
    if (!person || body.action !== 'context') return null;
    const payrollMerchants = managedStores(person, circuit).map(({ id, name }) => ({
      id,
      public_name: name,
      canManagePayroll: true,
    }));
    return { body: { actorId: person.userId, payrollAvailable: true, payrollMerchants } };
  },
};
