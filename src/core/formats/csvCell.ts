const amount = /^-(\d+(\.\d+)?)?$/;

/** A cell of an exported table, in quotes. */
export function csvCell(value: string | number): string {
  const text = String(value);
  const harmless = amount.test(text) ? text : withoutFormulas(text);
  return `"${harmless.replaceAll('"', '""')}"`;
}

/**
 * Names come from other people, and what begins like a formula would run. It may also begin after a sign at which
 * some spreadsheet parts cells: which one that is depends on its language.
 */
export function withoutFormulas(text: string): string {
  const inside = text.replace(/([,;\t\r\n])(?=["\s]*[=+@-])/g, "$1'");
  return /^([\t\r]|\s*[=+@-])/.test(inside) ? `'${inside}` : inside;
}
