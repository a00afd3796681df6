import { type Reading, viewArea } from '../../machine/viewArea';
import { memberView } from '../member/me';
import { contacts, foundMembers } from './contacts';
import { movementDetail } from './detail';
import { sourceRecords } from './sourceRecords';
import { walletPage } from './wallet';

/** What the wallet's screens read in one request each. */
export const walletScreens = viewArea('wallet', {
  screen: (reading) => ({ ...pulse(reading), source: sourceRecords(reading) }),
  pulse,
  snapshot: sourceRecords,
  detail: movementDetail,
  contacts,
  search: foundMembers,
});

function pulse({ person, query, circuit }: Reading) {
  return { me: memberView(person, circuit), wallet: walletPage(person, circuit, null, query.get('orderId')) };
}
