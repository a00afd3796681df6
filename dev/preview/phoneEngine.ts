/** What a browser's engine has and the phone's doesn't: what would fail there must fail in the preview too. */
const missing: [holder: object, names: string[]][] = [
  [AbortSignal.prototype, ['throwIfAborted']],
  [Array.prototype, ['toSorted']],
  [Intl, ['DisplayNames', 'ListFormat', 'PluralRules', 'RelativeTimeFormat', 'Segmenter']],
];

for (const [holder, names] of missing) for (const name of names) Reflect.deleteProperty(holder, name);
