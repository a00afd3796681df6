import { adminArea } from '../adminArea';
import { auditLog } from './auditLog';
import { charts } from './charts';
import { health } from './health';
import { integrity } from './integrity';
import { keyFigures } from './keyFigures';
import { transactions } from './movements';
import { overview } from './overview';
import { ownerAccess } from './ownerAccess';
import { security } from './security';

/** What administrators read of the whole circuit. Nothing here changes anything. */
export const adminReads = adminArea('admin-reads', 'ADMIN_READ_FORBIDDEN', {
  overview: ({ circuit }) => overview(circuit),
  audit: auditLog,
  health: ({ circuit }) => health(circuit),
  ownerAccess,
  security: ({ circuit }) => security(circuit),
  integrity: ({ circuit }) => integrity(circuit),
  transactions: ({ circuit }) => transactions(circuit),
  kpi: ({ circuit }) => keyFigures(circuit),
  charts: ({ circuit }) => charts(circuit),
});
