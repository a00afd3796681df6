import { type Language, translateUI } from './translate';

/** French sets a blank before these signs and after "«": no line may begin or end with one of them. */
const besideSign = / (?=[:;?!»])|(?<=«) /g;

/** The text as a screen shows it in this language. */
export function shownIn(language: Language, key: string): string {
  const text = translateUI(language, key);
  return language === 'fr' ? text.replace(besideSign, '\u00a0') : text;
}
