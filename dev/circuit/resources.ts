import type { Resource } from './call';
import { accountViews } from './resources/accountViews';
import { cash } from './resources/cash';
import { controls } from './resources/controls';
import { delivery } from './resources/delivery';
import { driverSelf } from './resources/driverSelf';
import { employeeAttendance } from './resources/employeeAttendance';
import { employeeLifecycle } from './resources/employeeLifecycle';
import { employeePayroll } from './resources/employeePayroll';
import { homeContent } from './resources/homeContent';
import { identityEnrollment } from './resources/identityEnrollment';
import { me } from './resources/me';
import { memberAddresses } from './resources/memberAddresses';
import { memberPhone } from './resources/memberPhone';
import { memberPhotos } from './resources/memberPhotos';
import { nearbyAddress } from './resources/nearbyAddress';
import { networkChats } from './resources/networkChats';
import { networkDashboard } from './resources/networkDashboard';
import { networkEnrollment } from './resources/networkEnrollment';
import { notifications } from './resources/notifications';
import { payment } from './resources/payment';
import { personalProfile } from './resources/personalProfile';
import { phone } from './resources/phone';
import { pictures } from './resources/pictures';
import { shop } from './resources/shop';
import { signIn } from './resources/signIn';
import { tiles } from './resources/tiles';
import { wallet } from './resources/wallet';

/** Who answers what. Several may share a path: the first that knows the call answers it. */
export const resources: Resource[] = [
  signIn,
  controls,
  me,
  wallet,
  personalProfile,
  networkEnrollment,
  networkDashboard,
  memberPhone,
  identityEnrollment,
  accountViews,
  memberAddresses,
  memberPhotos,
  notifications,
  nearbyAddress,
  networkChats,
  tiles,
  cash,
  delivery,
  driverSelf,
  employeeAttendance,
  employeeLifecycle,
  employeePayroll,
  phone,
  shop,
  homeContent,
  payment,
  pictures,
];
