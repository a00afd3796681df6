/*
 * Turns the JSON lists of translated rows into maps from an Italian text or code to its words in
 * one language. Each exported table offers French, English and Spanish through getters, and a map
 * is built by textsOf when its getter is first read. translate.ts asks the tables in an order of
 * its own and takes the first map that has the key. The Italian labels are plain maps, made at
 * once when the module loads. Which list goes into which table matters, because a repeated key is
 * settled differently inside one table than between two.
 */
import accountTexts from './more/account.json';
import adminTexts from './more/admin.json';
import adminMembersTexts from './more/adminMembers.json';
import adminMoneyTexts from './more/adminMoney.json';
import adminNetworkTexts from './more/adminNetwork.json';
import adminStoresTexts from './more/adminStores.json';
import appTexts from './more/app.json';
import atTheDoorTexts from './more/atTheDoor.json';
import attendanceTexts from './more/attendance.json';
import chatTexts from './more/chat.json';
import deliveryTexts from './more/delivery.json';
import driverConsoleTexts from './more/driverConsole.json';
import driverDepartmentTexts from './more/driverDepartment.json';
import driversTexts from './more/drivers.json';
import driversOnlineTexts from './more/driversOnline.json';
import homeTexts from './more/home.json';
import joiningTexts from './more/joining.json';
import marketingTexts from './more/marketing.json';
import menuEditorTexts from './more/menuEditor.json';
import merchantTexts from './more/merchant.json';
import networkTexts from './more/network.json';
import payrollTexts from './more/payroll.json';
import peopleTexts from './more/people.json';
import schedulingTexts from './more/scheduling.json';
import shopTexts from './more/shop.json';
import socialTexts from './more/social.json';
import staffTexts from './more/staff.json';
import stockTexts from './more/stock.json';
import storeDataTexts from './more/storeData.json';
import storeStoriesTexts from './more/storeStories.json';
import storeToolsTexts from './more/storeTools.json';
import supervisionTexts from './more/supervision.json';
import teamTexts from './more/team.json';
import ticketTexts from './more/ticket.json';
import tillTexts from './more/till.json';
import walletTexts from './more/wallet.json';
import workHubTexts from './more/workHub.json';
import attendanceRows from './rows/attendanceRows.json';
import chatMeetupRows from './rows/chatMeetupRows.json';
import clockGeofenceRows from './rows/clockGeofenceRows.json';
import coverageRowsA1 from './rows/coverageRowsA1.json';
import coverageRowsA2 from './rows/coverageRowsA2.json';
import coverageRowsA3 from './rows/coverageRowsA3.json';
import coverageRowsA4 from './rows/coverageRowsA4.json';
import coverageRowsA5 from './rows/coverageRowsA5.json';
import coverageRowsB1 from './rows/coverageRowsB1.json';
import coverageRowsB2 from './rows/coverageRowsB2.json';
import coverageRowsB3 from './rows/coverageRowsB3.json';
import coverageRowsB4 from './rows/coverageRowsB4.json';
import driverRows from './rows/driverRows.json';
import employeeRows from './rows/employeeRows.json';
import homeNbRows from './rows/homeNbRows.json';
import networkReferralRows from './rows/networkReferralRows.json';
import offerRows from './rows/offerRows.json';
import payrollRows from './rows/payrollRows.json';
import permissionsRows from './rows/permissionsRows.json';
import pointsNoticeRows from './rows/pointsNoticeRows.json';
import profileMenuRows from './rows/profileMenuRows.json';
import pvApplicationRows from './rows/pvApplicationRows.json';
import qrDialogRows from './rows/qrDialogRows.json';
import schedulingRows from './rows/schedulingRows.json';
import serviceRows from './rows/serviceRows.json';
import storyReactionRows from './rows/storyReactionRows.json';
import supervisionRows from './rows/supervisionRows.json';
import teamShellRows from './rows/teamShellRows.json';
import uiMemberRows from './rows/uiMemberRows.json';
import uiWorkRows from './rows/uiWorkRows.json';

/**
 * A row is [key, Italian label, French, English, Spanish]. The key is the Italian text to the character,
 * invisible ones included. An Italian label have only codes, the French texts of the default checklist, and
 * words that Italian uses for several things: "Esci (dall’account)" reads "Esci", but "Sign out" in English.
 */
type Rows = (string | null)[][];
type Texts = ReadonlyMap<string, string>;

/**
 * Italian is left out because the key is as a rule the Italian text itself. A further language
 * needs a column and a getter here, and a map of its own among the remembered texts of
 * translate.ts.
 */
export type TranslatedLanguage = 'fr' | 'en' | 'es';
export type TranslationTable = Readonly<Record<TranslatedLanguage, Texts>>;

/**
 * Places in a row. Index 0 is the key, so "cancelled" in Spanish is read at index 4 and its
 * Italian label, if it has one, at index 1.
 */
const column = { it: 1, fr: 2, en: 3, es: 4 } as const;

/**
 * Where a key comes twice in the rows, the later row wins, since set overwrites. Between tables it
 * is the other way round: there the earlier one answers.
 */
function textsOf(rows: Rows, language: keyof typeof column): Texts {
  const texts = new Map<string, string>();
  for (const row of rows) {
    const key = row[0];
    const text = row[column[language]];
    // A null or empty text leaves the key out instead of storing a blank. The map then says it
    // hasn't the key, and translate.ts goes on to the next table for that language. A row with
    // French alone thus answers in French, while English and Spanish look further and may end up
    // showing the key.
    if (key && text) texts.set(key, text);
  }
  return texts;
}

/** Each map is made when its language is first asked for: one person rarely uses more than one. */
function table(...lists: Rows[]): TranslationTable {
  const made: Partial<Record<TranslatedLanguage, Texts>> = {};
  const texts = (language: TranslatedLanguage) => {
    // Joins the lists into one run of rows, in the order they were handed over. The map stays in
    // `made`, so later reads get the same one and the rows are not gone through again.
    made[language] ??= textsOf(lists.flat(), language);
    return made[language];
  };
  // Getters rather than ready values: translate.ts reads one table after another, so a key found
  // early leaves the later tables unbuilt. A key that no table has builds them all for that
  // language.
  return {
    get fr() {
      return texts('fr');
    },
    get en() {
      return texts('en');
    },
    get es() {
      return texts('es');
    },
  };
}

export const attendanceTranslations = table(attendanceRows);
export const supervisionTranslations = table(supervisionRows);
/**
 * translate.ts also takes the bare verbs "Approva" and "Rifiuta" straight from this table, without
 * asking the others. Both rows must stay in these lists with a text in each language, or the
 * button would read "undefined Anna".
 */
export const schedulingTranslations = table(schedulingRows);
export const offerTranslations = table(offerRows);
export const clockGeofenceTranslations = table(clockGeofenceRows);
export const employeeTranslations = table(employeeRows);
export const qrDialogTranslations = table(qrDialogRows);
export const profileMenuTranslations = table(profileMenuRows);
export const teamShellTranslations = table(teamShellRows);
export const homeNbTranslations = table(homeNbRows);
export const storyReactionTranslations = table(storyReactionRows);
export const chatMeetupTranslations = table(chatMeetupRows);
export const permissionsTranslations = table(permissionsRows);
export const pointsNoticeTranslations = table(pointsNoticeRows);
export const serviceTranslations = table(serviceRows);
export const payrollTranslations = table(payrollRows);
/**
 * Two files, one table: translate.ts sees a single map, and a key in both files would take its
 * text from the second. rows.test.ts checks the two together for that reason.
 */
export const uiTranslations = table(uiMemberRows, uiWorkRows);
export const pvApplicationTranslations = table(pvApplicationRows);
export const networkReferralTranslations = table(networkReferralRows);
export const driverTranslations = table(driverRows);
export const coverageTranslations = table(
  coverageRowsA1,
  coverageRowsA2,
  coverageRowsA3,
  coverageRowsA4,
  coverageRowsA5,
  coverageRowsB1,
  coverageRowsB2,
  coverageRowsB3,
  coverageRowsB4,
);

/**
 * A new list goes in here once and so reaches both the translations and the Italian labels made
 * from this array. The order has no effect as long as no key stands in two of the lists, which
 * rows.test.ts checks.
 */
const moreTexts: Rows[] = [
  accountTexts,
  adminTexts,
  adminMembersTexts,
  adminMoneyTexts,
  adminNetworkTexts,
  adminStoresTexts,
  appTexts,
  atTheDoorTexts,
  attendanceTexts,
  chatTexts,
  deliveryTexts,
  driverConsoleTexts,
  driverDepartmentTexts,
  driversOnlineTexts,
  homeTexts,
  joiningTexts,
  marketingTexts,
  menuEditorTexts,
  merchantTexts,
  networkTexts,
  payrollTexts,
  peopleTexts,
  driversTexts,
  schedulingTexts,
  shopTexts,
  socialTexts,
  staffTexts,
  stockTexts,
  storeDataTexts,
  storeStoriesTexts,
  storeToolsTexts,
  supervisionTexts,
  teamTexts,
  ticketTexts,
  tillTexts,
  walletTexts,
  workHubTexts,
];

/**
 * What the tables above have no row for, one list an area. Asked last. Like theirs, its French says "vous" to
 * members and owners, and "tu" to drivers.
 */
export const moreTranslations = table(...moreTexts);

/**
 * Italian asks only these label maps, so a label in any other list is not shown. Unlike the
 * tables, they are filled on loading, and hold only the rows whose second place has a text.
 */
export const attendanceItalianLabels = textsOf(attendanceRows, 'it');
export const supervisionItalianLabels = textsOf(supervisionRows, 'it');
export const schedulingItalianLabels = textsOf(schedulingRows, 'it');
export const moreItalianLabels = textsOf(moreTexts.flat(), 'it');
