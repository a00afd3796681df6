/** The store and the table that a code on a table names. */
export type TableReference = { storeId: string; tableCode: string };

const longestLink = 4096;
const code = /^[\w-]{1,128}$/;

/** Reads the link on a table, whose parameters may stand in its query or behind a page's own "#". */
export function tableReference(text: string): TableReference {
  const invalid = () => new Error('INVALID_TABLE_QR');
  if (text.length > longestLink) throw invalid();
  const url = new URL(text.trim());
  if (!['https:', 'http:'].includes(url.protocol) || url.username || url.password) throw invalid();

  const [, ...behindPage] = url.hash.split('?');
  const parameters = [url.searchParams, new URLSearchParams(behindPage.join('?'))];
  const given = (name: string) => parameters.flatMap((part) => part.getAll(name));
  const tables = given('table');
  const stores = [...given('pv'), ...given('pv_id')];
  const [tableCode = '', storeId = ''] = [tables[0], stores[0]];
  if (tables.length !== 1 || stores.length !== 1 || !code.test(tableCode) || !code.test(storeId)) {
    throw invalid();
  }
  return { storeId, tableCode };
}
