import { render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Bars } from './analytics/charts';
import { columnHeights } from './analytics/platformFigures';
import { HealthAdmin } from './HealthAdmin';
import { IntegrityAdmin } from './IntegrityAdmin';
import { SecurityAdmin } from './SecurityAdmin';
import type { ReportProps } from './useReport';

const health = { allClear: false, actionable: 0, incomplete: false, cards: [], unavailableItems: null };
const counter = {
  key: 'orders',
  label: 'Ordini',
  detail: '',
  count: 12,
  samples: [{ id: '1', title: 'Uno' }],
};
const integrity = { ok: false, incomplete: false, checks: [] };
const security = {
  counts: { total: 0, high: 0, medium: 0, low: 0 },
  incomplete: false,
  alerts: [],
  limits: {},
};

const cases: [Panel: ComponentType<ReportProps>, report: object, told: string][] = [
  [HealthAdmin, { ...health, incomplete: true }, 'Controllo incompleto: alcune fonti non sono leggibili.'],
  [HealthAdmin, { ...health, actionable: 2, incomplete: true }, '2 situazioni richiedono attenzione reale.'],
  [HealthAdmin, { ...health, actionable: 1, cards: [counter] }, 'e altri 11'],
  [IntegrityAdmin, integrity, 'Violazioni da verificare'],
  [
    IntegrityAdmin,
    { ...integrity, incomplete: true },
    'Controllo incompleto: alcune fonti non sono leggibili',
  ],
  [SecurityAdmin, security, 'Nessuna attività sospetta rilevata'],
  [SecurityAdmin, { ...security, incomplete: true }, '0 segnalazioni'],
  [SecurityAdmin, { alerts: [] }, 'Controllo non disponibile. Controlla la connessione e riprova.'],
];

test.each(cases)('%p makes of %j: %s', async (Panel, report, told) => {
  globalThis.fetch = async () => new Response(JSON.stringify({ actorId: 'a', ...report }));
  render(<Panel getToken={async () => 'token'} origin="https://zefo.test" />);
  expect(await screen.findByText(told)).toBeTruthy();
});

test('a chart tells what may not be read from what is empty, and shows even nothing a little', () => {
  render(<Bars data={null} />);
  expect(screen.getByText('Dati non leggibili con i permessi attuali.')).toBeTruthy();
  screen.rerender(<Bars data={[]} />);
  expect(screen.getByText('Nessun dato.')).toBeTruthy();
  screen.rerender(<Bars data={[{ label: 'Huy', value: null }]} />);
  expect(screen.getByText('n/d')).toBeTruthy();
  expect(columnHeights([0, 25, 50])).toEqual({ most: 50, heights: [2, 30, 60] });
  expect(columnHeights([0, 0])).toEqual({ most: 1, heights: [2, 2] });
});
