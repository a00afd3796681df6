import { useState } from 'react';
import { ApiError, apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, space } from '#/ui/theme';
import type { ControlBlock, ControlDocument, NetworkControlQuery } from './control/controlDocument';
import { inWords } from './control/inWords';
import { readNetworkControlDocument } from './control/readControl';

type Props = { origin: string; getToken: GetToken; initialParams?: NetworkControlQuery };

const everybody = { action: 'directory' };
const longestHistory = 20;
const blocksAtATime = 30;

/** What administrators look up to check the network. Nothing here changes points or places. */
export function NetworkControlPanel({ origin, getToken, initialParams = everybody }: Props) {
  const [{ query, history }, move] = useState({ query: initialParams, history: [] as NetworkControlQuery[] });
  const [search, setSearch] = useState('');
  const { value, failure, loading, read } = useReading({
    about: [origin, getToken, query],
    read: (signal) => readNetworkControlDocument(origin, query, getToken, signal),
    afterFailure: 'drop',
  });
  const document = loading ? undefined : value;
  const top = usePageTop(document);

  const go = (next: NetworkControlQuery) =>
    move({ query: next, history: [...history, query].slice(-longestHistory) });
  const goBack = () => move({ query: history.at(-1) ?? query, history: history.slice(0, -1) });
  useNativeBack(history.length > 0, goBack, backLevel.page);

  return (
    <>
      <View ref={top} style={styles.ways}>
        {history.length > 0 ? <TextLink message="‹ Indietro" onPress={goBack} /> : null}
        <TextLink message="Persone" onPress={() => go({ ...everybody })} />
        <TextLink disabled={loading} message="Aggiorna" onPress={read} />
      </View>
      {document ? <Heading message={document.title} /> : null}
      {query.action === 'directory' ? (
        <Card>
          <Text message="Nome o ID membro" style={prose} />
          <Field
            accessibilityMessage="Nome o ID membro"
            autoCapitalize="none"
            maxLength={100}
            onChangeText={setSearch}
            value={search}
          />
          <Button message="Cerca →" onPress={() => go({ ...everybody, query: search })} />
        </Card>
      ) : null}
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <Card>
          <Failure message={controlMessage(failure)} onRetry={read} />
        </Card>
      ) : null}
      {document ? <Blocks document={document} onGo={go} /> : null}
    </>
  );
}

function controlMessage(failure: unknown): string {
  return failure instanceof ApiError && failure.status === 403
    ? 'Questo controllo richiede il ruolo amministratore globale corrente.'
    : apiMessage(failure);
}

type BlocksProps = { document: ControlDocument; onGo(query: NetworkControlQuery): void };

/** A document can be long: it shows part by part. */
function Blocks({ document: { blocks, next }, onGo }: BlocksProps) {
  const [count, setCount] = useState(blocksAtATime);
  return (
    <>
      {blocks.slice(0, count).map((block, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the blocks of a document never change places
        <Block block={block} key={place} onGo={onGo} />
      ))}
      {blocks.length > count ? (
        <Button kind="quiet" message="Altri dettagli →" onPress={() => setCount(count + blocksAtATime)} />
      ) : null}
      {blocks.length <= count && next ? (
        <Button kind="quiet" message="Altri risultati →" onPress={() => onGo(next)} />
      ) : null}
    </>
  );
}

function Block({ block, onGo }: { block: ControlBlock; onGo: BlocksProps['onGo'] }) {
  const { t } = useAppPreferences();
  return (
    <Card>
      <Text accessibilityRole="header" style={styles.title}>
        {inWords(block.title, t)}
      </Text>
      <Text selectable style={prose}>
        {block.lines.map((line) => inWords(line, t)).join('\n')}
      </Text>
      {block.links.map(({ title, params }) => (
        <TextLink
          key={`${title} ${Object.values(params)}`}
          message={`${inWords(title, t)} →`}
          onPress={() => onGo(params)}
        />
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  ways: { alignItems: 'center', flexDirection: 'row', gap: space.l },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
