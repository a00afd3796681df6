import type { GetToken } from '#/core/requests/exchange';
import type { Translate } from '#/i18n/filled';
import { Alert } from './kit';

/** Tells what became of something whose screen has closed meanwhile, unless the person has signed out. */
export function tellElsewhere(getToken: GetToken, t: Translate, title: string, text: string): void {
  if (text && !getToken.hasLeft?.()) Alert.alert(t(title), t(text));
}
