import type { TranslatedLanguage, TranslationTable } from './catalogues';
import * as catalogues from './catalogues';
import type { Translate } from './filled';

export type Language = 'it' | TranslatedLanguage;

/** Several tables hold the same key with different texts: the first one in this order answers. */
const tables: TranslationTable[] = [
  catalogues.attendanceTranslations,
  catalogues.supervisionTranslations,
  catalogues.schedulingTranslations,
  catalogues.offerTranslations,
  catalogues.clockGeofenceTranslations,
  catalogues.employeeTranslations,
  catalogues.qrDialogTranslations,
  catalogues.profileMenuTranslations,
  catalogues.teamShellTranslations,
  catalogues.homeNbTranslations,
  catalogues.storyReactionTranslations,
  catalogues.chatMeetupTranslations,
  catalogues.permissionsTranslations,
  catalogues.pointsNoticeTranslations,
  catalogues.serviceTranslations,
  catalogues.payrollTranslations,
  catalogues.uiTranslations,
  catalogues.pvApplicationTranslations,
  catalogues.networkReferralTranslations,
  catalogues.driverTranslations,
  catalogues.coverageTranslations,
  catalogues.moreTranslations,
];

const labels = [
  catalogues.attendanceItalianLabels,
  catalogues.supervisionItalianLabels,
  catalogues.schedulingItalianLabels,
  catalogues.moreItalianLabels,
];

const verbAndName = /^(Approva|Rifiuta) ([\s\S]+)$/;

/** The text to show for an Italian source text or a code; what has no translation shows as it is. */
export function translateUI(language: Language, key: string): string {
  if (language === 'it') return labels.find((map) => map.has(key))?.get(key) ?? key;
  const known = lookupUI(language, key) ?? translateVerb(language, key);
  return known ?? translateRefusal(language, key) ?? translateWithCode(language, key) ?? key;
}

/** For what is handed a locale as "fr-BE", and no language. Those that the app doesn't speak read Italian. */
export function translateFor(locale: string): Translate {
  const language = locale.slice(0, 2);
  return (key) =>
    translateUI(Object.hasOwn(remembered, language) ? (language as TranslatedLanguage) : 'it', key);
}

export function hasTranslation(language: TranslatedLanguage, key: string): boolean {
  return lookupUI(language, key) !== undefined;
}

/** Names and messages pass through here too, so what was looked up is forgotten from time to time. */
const rememberedTexts = 5000;
const remembered = {
  fr: new Map<string, string | undefined>(),
  en: new Map<string, string | undefined>(),
  es: new Map<string, string | undefined>(),
};

export function lookupUI(language: TranslatedLanguage, key: string): string | undefined {
  const known = remembered[language];
  if (known.has(key)) return known.get(key);
  const text = tables.find((table) => table[language].has(key))?.[language].get(key);
  if (known.size >= rememberedTexts) known.clear();
  known.set(key, text);
  return text;
}

/** "Approva Anna" is a button for one person's request: the verb is translated, the name stays. */
function translateVerb(language: TranslatedLanguage, key: string): string | undefined {
  const [, verb, name] = verbAndName.exec(key) ?? [];
  return verb && `${catalogues.schedulingTranslations[language].get(verb)} ${name}`;
}

const textAndReference = /^([\s\S]+) ID assistenza: ([\da-f-]{36})$/;

/** A refusal carries the number by which the service's people find it. */
function translateRefusal(language: TranslatedLanguage, key: string): string | undefined {
  const [, text, id] = textAndReference.exec(key) ?? [];
  if (!text || !id) return undefined;
  return `${translateUI(language, text)} ${translateUI(language, 'ID assistenza: {id}').replace('{id}', id)}`;
}

const sentenceAndCode = /^([\s\S]+[.!?]) (\([^()]+\))$/;

/** A failure that the app has no words for brings its code along. */
function translateWithCode(language: TranslatedLanguage, key: string): string | undefined {
  const [, sentence, code] = sentenceAndCode.exec(key) ?? [];
  const text = sentence && lookupUI(language, sentence);
  return text && `${text} ${code}`;
}
