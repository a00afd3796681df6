import { useState } from 'react';
import { object } from '#/core/checks/check';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { Text } from '#/ui/kit';
import { ReadingView } from '#/ui/ReadingView';
import { SearchField } from '#/ui/SearchField';
import { Tabs } from '#/ui/Tabs';
import { prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { useSearchText } from '../useSearchText';
import type { Account } from '../useToolReading';
import { rows } from '../withParts';
import { type FirstPurchaseReport, firstPurchaseMessage, shortDay } from './firstPurchase';
import { MemberCards } from './MemberCards';
import { useMembersReport } from './membersApi';

const tabs = [
  { key: 'never', label: 'Mai acquistato' },
  { key: 'recent', label: 'Attivati' },
] as const;
type List = (typeof tabs)[number]['key'];

const parts = object({ never: rows, recent: rows });

/** How many of the new members go on to buy something, and who. */
export function FirstPurchaseAdmin(account: Account) {
  const { text, setText, query } = useSearchText();
  const [list, setList] = useState<List>('never');
  const reading = useMembersReport<FirstPurchaseReport>(account, { action: 'firstPurchase', query }, parts);
  const stats = reading.value?.stats;
  return (
    <>
      <Heading message="Primo acquisto" />
      <Figures
        inRow={3}
        figures={[
          { caption: 'Mai acquistato', value: String(stats?.never ?? '—') },
          { caption: 'Attivati (30 gg)', value: String(stats?.recent ?? '—') },
          { caption: 'Conversione', value: stats ? `${stats.rate}%` : '—' },
        ]}
      />
      <SearchField
        busy={reading.loading && stats !== undefined}
        label="Cerca Player"
        maxLength={80}
        onChange={setText}
        placeholder="Cerca per nome o email…"
        text={text}
      />
      <Tabs chosen={list} onChoose={setList} tabs={tabs} />
      <ReadingView message={firstPurchaseMessage} reading={reading}>
        {(report) => (
          <>
            {report[list].length === 0 ? (
              <Card>
                <Text message="Nessun Player trovato." style={prose} />
              </Card>
            ) : list === 'never' ? (
              <Never members={report.never} />
            ) : (
              <Recent members={report.recent} />
            )}
            {report.truncated ? (
              <Text message="Mostrati i primi 100: usa la ricerca." style={smallPrint} />
            ) : null}
          </>
        )}
      </ReadingView>
    </>
  );
}

function Never({ members }: { members: FirstPurchaseReport['never'] }) {
  const { t } = useAppPreferences();
  return (
    <MemberCards height={85} members={members}>
      {({ daysAgo }) => (
        <Written style={smallPrint}>
          {counted(t, 'Iscritto da {count} giorni, nessun acquisto.', daysAgo)}
        </Written>
      )}
    </MemberCards>
  );
}

function Recent({ members }: { members: FirstPurchaseReport['recent'] }) {
  return (
    <MemberCards height={105} members={members}>
      {({ purchasedOn, bonus }) => (
        <Text
          message={
            bonus > 0
              ? 'Ultimo acquisto {day} · bonus primo acquisto {bonus} NB'
              : 'Ultimo acquisto {day} · nessun bonus primo acquisto registrato'
          }
          style={smallPrint}
          values={{ day: shortDay(purchasedOn), bonus }}
        />
      )}
    </MemberCards>
  );
}
