import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { readCode } from './code';
import { shownTexts } from './shown';

const files = {
  'tools.ts': `
    export const tools = made([['menu', 'Book', 'Menu'], ['room', 'Table', 'Sala', 'Sala e tavoli']]);
    function made(rows) {
      return rows.map(([key, icon, name, label = name]) => ({ key, icon, label }));
    }
    export const reasons = new Map([['LATE', 'Troppo tardi']]);
    export const unit = (count) => (count === 1 ? 'ora' : 'ore');`,
  'Screen.tsx': `
    import { reasons, tools, unit } from '#/tools';
    export function Screen({ count, code }) {
      const [error, setError] = useState('');
      const left = unit(count);
      const fail = () => setError(reasons.get(code) ?? 'Riprova');
      return (
        <View testID="screen">
          <Title name="Oggi" icon="Sun" />
          <Text message={left} />
          <Text>{[error, \`Mancano \${count}\`]}</Text>
          {tools.map((tool) => <Chip key={tool.key} icon={tool.icon} message={tool.label} onPress={fail} />)}
        </View>
      );
    }
    function Title({ name, icon }) {
      const { t } = useAppPreferences();
      return <Icon label={t(name)} name={icon} />;
    }`,
};

test('finds what screens show wherever it is written, and nothing else', () => {
  const folder = mkdtempSync(join(tmpdir(), 'texts-'));
  for (const [name, code] of Object.entries(files)) writeFileSync(join(folder, name), code);
  const texts = shownTexts(readCode(folder)).map(
    ({ file, text }) => `${file.slice(folder.length + 1)} ${text}`,
  );
  rmSync(folder, { recursive: true });
  expect(texts.filter((text) => !text.endsWith(' ')).sort()).toEqual([
    'Screen.tsx Mancano {…}',
    'Screen.tsx Oggi',
    'Screen.tsx Riprova',
    'tools.ts Menu',
    'tools.ts Sala',
    'tools.ts Sala e tavoli',
    'tools.ts Troppo tardi',
    'tools.ts ora',
    'tools.ts ore',
  ]);
});
