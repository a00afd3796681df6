/**
 * Names the texts of the app that French, English or Spanish lack, and fails when there are any:
 * `npx tsx dev/translations.ts`, or for one area `npx tsx dev/translations.ts src/shop`.
 */
import type { NodePath, types } from '@babel/core';
import { hasTranslation } from '../src/i18n/translate';
import { type Code, readCode } from './texts/code';
import { shownTexts, type Text } from './texts/shown';

const languages = ['fr', 'en', 'es'] as const;

/** Codes that the server sends, and what is written alike in all languages, as examples of addresses are. */
const sameEverywhere =
  /\b(Rue .*Liège|X+|\p{Lu}+_[\p{Lu}_]+|ANDROID|ZEFO Android|PUSH ON|SRL|SA|SPRL|SC|IT|FR|EN|ES|NB|Nubix|[Cc]ashback|upline|Spillover|km|min|Halal|Kosher|Italiano|Français|English|Español|Nederlands)\b/gu;

/** Italian in every language: legal documents, dishes, what is sent to others, and the phone's own settings. */
const italianFiles =
  /\/(account\/guide\/guideSlides|legal\/(documents|\w+Document)|application\/(contract|consents)|service\/reference\/\w+|inviteLink|trackedLinks|\w+Csv|stock\/statement|operations\/operationalHours|analytics\/analytics(Export|Format)|pushes\/registration)\.ts$/;

/** Whole sentences, also those whose way to a screen nobody can follow: through a store, a failure, a reply. */
function sentences({ modules }: Code): Text[] {
  return modules.flatMap(({ file, program }) => {
    const texts: Text[] = [];
    program.traverse({
      StringLiteral: (path) => {
        const { value: text } = path.node;
        if (/^[^\p{L}]*\p{Lu}\S*\p{L}\S*\s\S*\p{L}/u.test(text) && !isForProgrammers(path))
          texts.push({ file, text });
      },
    });
    return texts;
  });
}

function isForProgrammers({ parentPath }: NodePath<types.StringLiteral>): boolean {
  if (parentPath.isJSXAttribute())
    return parentPath.get('name').isJSXIdentifier({ name: 'accessibilityLabel' });
  return parentPath.isNewExpression() && parentPath.get('callee').isIdentifier({ name: 'Error' });
}

/** What follows the text of a failure is translated by itself, or alike everywhere. */
const reference = /(^\{…\})? (ID assistenza: \{…\}|\[HTTP \{…\}\])$/;

const isMissing = (text: string) =>
  /\p{L}{2}/u.test(text.replace(reference, '').replace(sameEverywhere, '')) &&
  !languages.every((language) => hasTranslation(language, text) || hasTranslation(language, text.trim()));

/** By file, each text once. */
export function missingTranslations(area = 'src'): Map<string, Set<string>> {
  const code = readCode('src');
  const missing = new Map<string, Set<string>>();
  for (const { file, text } of [...shownTexts(code), ...sentences(code)]) {
    if (!file.startsWith(area) || italianFiles.test(file) || !isMissing(text)) continue;
    missing.set(file, (missing.get(file) ?? new Set()).add(text));
  }
  return missing;
}

if (require.main === module) {
  const missing = missingTranslations(process.argv[2]);
  for (const [file, texts] of missing) console.log(`${[file, ...texts].join('\n  ')}\n`);
  if (missing.size > 0) {
    console.log('A row for each belongs into a list in src/i18n/more that src/i18n/catalogues.ts names.');
    process.exitCode = 1;
  }
}
