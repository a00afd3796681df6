import { type Language, translateUI } from './translate';

/** French sets a blank before these signs, and no line may begin with one of them. */
const beforeSign = / (?=[:;?!»])/g;

/** The text as a screen shows it in this language. */
export function shownIn(language: Language, key: string): string {
  const text = translateUI(language, key);
  return language === 'fr' ? text.replace(beforeSign, '\u00a0') : text;
}
