import { Card, Heading } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { InSight } from '#/ui/InSight';
import { Text } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose, smallPrint } from '#/ui/theme';
import type { Account } from '../useToolReading';
import { Branch, rootHeight } from './Branch';
import { genealogyMessage } from './genealogy';
import { PathSearch } from './PathSearch';
import { useGenealogy } from './useGenealogy';

/** The sponsor matrix of the whole circuit, unfolded member by member. */
export function GenealogyAdmin(account: Account) {
  const genealogy = useGenealogy(account);
  const { value: matrix, loading, read } = genealogy.roots;
  const { failure } = genealogy;
  return (
    <>
      <Heading message="Matrice e genealogia" />
      {loading && !matrix ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <InSight>
          <Failure message={message(failure)} onRetry={read} />
        </InSight>
      ) : null}
      {matrix?.totals ? (
        <Figures
          figures={[
            { caption: 'Player', value: String(matrix.totals.total) },
            { caption: 'Root', value: String(matrix.totals.roots) },
            { caption: 'Completi 5/5', value: String(matrix.totals.full) },
            { caption: 'Attivi', value: String(matrix.totals.active) },
          ]}
        />
      ) : null}
      <PathSearch genealogy={genealogy} />
      <Card title="Albero genealogico matrice 5×5">
        <Text message="Tocca un Player per espandere o comprimere. Massimo 5 figli per nodo." style={prose} />
      </Card>
      {matrix?.roots.length === 0 ? (
        <Card>
          <Text message="Nessun Player trovato." style={prose} />
        </Card>
      ) : null}
      <LongList
        items={(matrix?.roots ?? []).map((root) => ({ id: root.memberId, root }))}
        rowHeight={rootHeight}
      >
        {({ id, root }) => <Branch depth={0} genealogy={genealogy} key={id} member={root} />}
      </LongList>
      {matrix?.truncated ? (
        <Text message="Mostrate le prime 50 radici: usa la ricerca." style={smallPrint} />
      ) : null}
    </>
  );
}

const message = genealogyMessage('Matrice e genealogia non ancora disponibili.');
