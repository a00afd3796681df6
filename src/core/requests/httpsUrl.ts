/**
 * What nearly every address looks like. A reply can hold thousands of them, and the phone's URL parser
 * takes longer than all other checks of such a reply together.
 */
const plain = /^https:\/\/(?:[a-z0-9]+(?:-[a-z0-9]+)*\.)+[a-z]+(?:[/?#]|$)/;

/** An absolute "https:" address without a user name or password. */
export function isHttpsUrl(address: string): boolean {
  if (plain.test(address)) return true;
  try {
    const url = new URL(address);
    return url.protocol === 'https:' && url.username === '' && url.password === '';
  } catch {
    return false;
  }
}
