import { commandArea, once } from '../../machine/commandArea';
import { operations } from '../staff/operations';
import { runActions } from './actions';
import { consoleActions } from './console';
import { create } from './creating';
import { customerPreview, findCustomers } from './customers';
import { driverEarnings } from './earnings';
import { importedPayActions } from './importedPay';
import { issueReport } from './issues';
import { policyActions } from './policies';
import { context, queue } from './queue';
import { driverReport } from './report';
import { decide, driverRoster } from './roster';
import { photoActions } from './ticketPhotos';

/** The stores whose deliveries somebody works: the runs, their drivers, and the people and their day. */
export const delivery = commandArea('delivery', {
  context,
  queue,
  create,
  ...runActions,
  ...photoActions,
  issueReport,
  customerPreview,
  customers: findCustomers,

  driverEarnings,
  driverReport,
  driverRoster,
  driverLifecycle: once(decide),
  ...policyActions,
  ...operations,
  ...consoleActions,
  ...importedPayActions,
});
