import { accountViews } from './areas/accountViews';
import { cash } from './areas/cash';
import { controls } from './areas/controls';
import { delivery } from './areas/delivery';
import { driverSelf } from './areas/driverSelf';
import { employeeAttendance } from './areas/employeeAttendance';
import { employeeLifecycle } from './areas/employeeLifecycle';
import { employeePayroll } from './areas/employeePayroll';
import { homeContent } from './areas/homeContent';
import { homeSwitches } from './areas/homeSettings';
import { identityEnrollment } from './areas/identityEnrollment';
import { leaderboard } from './areas/leaderboard';
import { me } from './areas/me';
import { memberAddresses, personalAddress } from './areas/memberAddresses';
import { memberPhone } from './areas/memberPhone';
import { memberPhotos, personalAvatar } from './areas/memberPhotos';
import { nearbyAddress } from './areas/nearbyAddress';
import { networkChats } from './areas/networkChats';
import { networkControl } from './areas/networkControl';
import { network, networkDashboard } from './areas/networkDashboard';
import { networkEnrollment } from './areas/networkEnrollment';
import { networkOrders } from './areas/networkOrders';
import { networkSections } from './areas/networkSections';
import { notifications } from './areas/notifications';
import { payment } from './areas/payment';
import { personalProfile } from './areas/personalProfile';
import { phone } from './areas/phone';
import { pictures } from './areas/pictures';
import { ride, serveUnmanned } from './areas/shop/deliveries';
import { shop } from './areas/shop/resource';
import { signIn } from './areas/signIn';
import { tiles } from './areas/tiles';
import { transfers } from './areas/transfers';
import { wallet } from './areas/wallet';
import { walletScreens } from './areas/walletScreens';
import type { Circuit, Resource } from './machine/call';

/** Who answers what. Several may share a path: the first that knows the call answers it. */
export const resources: Resource[] = [
  signIn,
  controls,
  me,
  wallet,
  walletScreens,
  transfers,
  personalProfile,
  networkEnrollment,
  network,
  networkDashboard,
  memberPhone,
  identityEnrollment,
  accountViews,
  memberAddresses,
  personalAddress,
  memberPhotos,
  personalAvatar,
  notifications,
  nearbyAddress,
  networkControl,
  networkChats,
  networkSections,
  leaderboard,
  networkOrders,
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
  homeSwitches,
  payment,
  pictures,
];

/** What goes on in the town by itself: it is up to date whenever the app asks for something. */
export const happenings: ((circuit: Circuit) => void)[] = [serveUnmanned, ride];
