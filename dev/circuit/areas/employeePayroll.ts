import { commandArea } from '../machine/commandArea';
import { managedStores } from '../town/staff';

/** The stores' payroll registers: who may open which. */
export const employeePayroll = commandArea('employee-payroll', {
  context: ({ person, circuit }) => ({
    actorId: person.userId,
    payrollAvailable: true,
    payrollMerchants: managedStores(person, circuit).map(({ id, name }) => ({
      id,
      public_name: name,
      canManagePayroll: true,
    })),
  }),
});
