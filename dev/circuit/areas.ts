import { adminActivity } from './areas/admin/activity';
import { adminBulk } from './areas/admin/bulk';
import { adminDelivery } from './areas/admin/deliveryIssues';
import { adminFirstPurchase } from './areas/admin/firstPurchase';
import { adminGenealogy } from './areas/admin/genealogy';
import { adminHome } from './areas/admin/homeConfig';
import { adminMatrix } from './areas/admin/matrix';
import { adminTransfer } from './areas/admin/memberTransfer';
import { adminNetworkStats } from './areas/admin/networkStats';
import { adminPromotions } from './areas/admin/promotions';
import { adminReads } from './areas/admin/reads/reads';
import { adminInvite } from './areas/admin/sponsorInvite';
import { storeFeatures } from './areas/admin/storeFeatures';
import { adminStores } from './areas/admin/stores';
import { supportDesk } from './areas/admin/supportDesk';
import { controls } from './areas/controls';
import { delivery } from './areas/delivery/resource';
import { ride } from './areas/delivery/ride';
import { driverCash } from './areas/drivers/cash';
import { driverChat } from './areas/drivers/chat';
import { driverLocation } from './areas/drivers/location';
import { driverSelf } from './areas/drivers/self';
import { homeContent } from './areas/home/content';
import { homeSwitches } from './areas/home/settings';
import { accountViews } from './areas/member/accountViews';
import { memberAddresses, personalAddress } from './areas/member/addresses';
import { personalErasure } from './areas/member/erasure';
import { identityEnrollment } from './areas/member/identityEnrollment';
import { importedServices } from './areas/member/importedServices';
import { me } from './areas/member/me';
import { memberPhone } from './areas/member/phone';
import { memberPhotos, personalAvatar } from './areas/member/photos';
import { personalProfile } from './areas/member/profile';
import { personalSupport, supportViews } from './areas/member/support';
import { nearbyAddress } from './areas/nearbyAddress';
import { networkChat } from './areas/network/chatService';
import { networkChats } from './areas/network/chats';
import { networkControl } from './areas/network/control';
import { network, networkDashboard } from './areas/network/dashboard';
import { networkEnrollment } from './areas/network/enrollment';
import { leaderboard } from './areas/network/leaderboard';
import { networkOrders } from './areas/network/orders';
import { networkSections } from './areas/network/sections';
import { notifications } from './areas/notifications';
import { payment } from './areas/payment';
import { phone } from './areas/phone';
import { pictures } from './areas/pictures';
import { scheduling } from './areas/scheduling/scheduling';
import { serveUnmanned } from './areas/shop/deliveries';
import { shop } from './areas/shop/resource';
import { signIn } from './areas/signIn';
import { personalSocial, socialViews } from './areas/social/friends';
import { meetupViews, personalMeetup } from './areas/social/meetups';
import { routes } from './areas/social/routes';
import { employeeAttendance } from './areas/staff/attendance';
import { bigTeam } from './areas/staff/bigTeam';
import { employeeLifecycle } from './areas/staff/lifecycle';
import { employeePayroll } from './areas/staff/payroll';
import { stock } from './areas/stock/stock';
import { pvApplications } from './areas/store/applications';
import { employeeSupervision } from './areas/supervision/resource';
import { tiles } from './areas/tiles';
import { cash } from './areas/till/cash';
import { expirePromotions } from './areas/wallet/promotions';
import { walletScreens } from './areas/wallet/screens';
import { transfers } from './areas/wallet/transfers';
import { wallet } from './areas/wallet/wallet';
import type { Circuit, Resource } from './machine/call';

/** Who answers what. Several may share a path: the first that knows the call answers it. */
export const resources: Resource[] = [
  signIn,
  controls,
  bigTeam,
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
  personalErasure,
  importedServices,
  supportViews,
  personalSupport,
  socialViews,
  personalSocial,
  meetupViews,
  personalMeetup,
  routes,
  notifications,
  nearbyAddress,
  pvApplications,
  networkControl,
  networkChats,
  networkChat,
  networkSections,
  leaderboard,
  networkOrders,
  tiles,
  cash,
  delivery,
  driverCash,
  driverChat,
  driverLocation,
  driverSelf,
  employeeAttendance,
  employeeLifecycle,
  employeePayroll,
  employeeSupervision,
  scheduling,
  phone,
  shop,
  homeContent,
  homeSwitches,
  payment,
  stock,
  pictures,
  adminReads,
  adminStores,
  storeFeatures,
  supportDesk,
  adminActivity,
  adminBulk,
  adminInvite,
  adminTransfer,
  adminFirstPurchase,
  adminGenealogy,
  adminNetworkStats,
  adminDelivery,
  adminHome,
  adminMatrix,
  adminPromotions,
];

/** What goes on in the town by itself: it is up to date whenever the app asks for something. */
export const happenings: ((circuit: Circuit) => void)[] = [serveUnmanned, ride, expirePromotions];
