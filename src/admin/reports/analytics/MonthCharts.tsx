import { type ReactNode, useState } from 'react';
import { Card, Heading } from '#/ui/Card';
import { Tabs } from '#/ui/Tabs';
import { colours } from '#/ui/theme';
import { Bars, Columns } from './charts';
import type { PlatformCharts } from './platformFigures';

const tabs = [
  { key: 'users', label: 'Utenti' },
  { key: 'network', label: 'Network' },
  { key: 'finance', label: 'Finanza' },
  { key: 'monitor', label: 'Monitor' },
  { key: 'content', label: 'Content' },
] as const;

const red = colours.brand;
const green = '#23c483';
const movements = { key: 'movements', label: 'Movimenti', colour: red } as const;

export function MonthCharts({ charts }: { charts: PlatformCharts }) {
  const [tab, setTab] = useState<(typeof tabs)[number]['key']>('users');
  return (
    <>
      <Heading isPart message="Analytics completa" />
      <Tabs chosen={tab} onChoose={setTab} tabs={tabs} />
      {chartsOf[tab](charts)}
    </>
  );
}

const chartsOf: Record<(typeof tabs)[number]['key'], (charts: PlatformCharts) => ReactNode> = {
  users: ({ users }) => (
    <>
      <Card title="Distribuzione età">
        <Bars data={users.age} />
      </Card>
      <Card title="Top 10 città">
        <Bars areNames data={users.cities} />
      </Card>
    </>
  ),
  network: ({ network }) => (
    <>
      <Card title="Crescita network (nuovi iscritti cumulati, 30 giorni)">
        <Columns data={network.growth} series={[{ key: 'cumulative', label: 'Cumulato', colour: red }]} />
      </Card>
      <Card title="Stato dei membri">
        <Bars colour="#8b5cf6" data={network.status} />
      </Card>
    </>
  ),
  finance: ({ finance }) => (
    <>
      <Card title="Movimenti 30 giorni">
        <Columns data={finance.flow} series={[movements]} />
      </Card>
      <Card title="Commissioni 30 giorni (NB)">
        <Columns data={finance.flow} series={[{ key: 'commissions', label: 'Commissioni', colour: green }]} />
      </Card>
      <Card title="Volume top 10 PV (€, 30 giorni)">
        <Bars areNames data={finance.volumeByPv} />
      </Card>
    </>
  ),
  monitor: ({ finance }) => (
    <Card title="Attività giornaliera 30 giorni">
      <Columns data={finance.flow} series={[movements, { key: 'orders', label: 'Ordini', colour: green }]} />
    </Card>
  ),
  content: ({ content }) => (
    <>
      <Card title="Engagement storie">
        <Bars data={content.stories} />
      </Card>
      <Card title="Tipi di contenuto">
        <Bars colour="#4f7cff" data={content.types} />
      </Card>
    </>
  ),
};
