import { screen } from '@testing-library/react-native';
import { ApiError } from '#/core/requests/apiError';
import type { ActivityItem, Leaderboard } from '#/member/progress';
import { readNetworkSection } from '#/member/sections';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { NetworkProgressPanel } from './NetworkProgressPanel';

jest.mock('#/member/sections');

const read = jest.mocked(readNetworkSection) as unknown as jest.Mock;
const exportedAt = '2027-01-01T02:00:00.000Z';

const entry = (rank: number, name = `Persona ${rank}`) => ({
  id: `entry-${rank}`,
  memberId: null,
  name,
  avatarUrl: null,
  points: '1234567',
  rank,
  self: false,
});

const ranking = (ranks: number[], changes: Partial<Leaderboard> = {}): Leaderboard => ({
  state: 'ready',
  exportedAt,
  items: ranks.map((rank) => entry(rank)),
  myPosition: null,
  nextRank: null,
  ...changes,
});

const names = () => screen.queryAllByText(/^Persona \d+$/).map(({ props }) => props.children.props.children);
/** What was asked for; nothing is sent any more for a reading that was given up. */
const searches = () => read.mock.calls.filter((call) => !call[3].aborted).map((call) => call[7]);

describe('the leaderboard', () => {
  const show = async () => {
    open((account) => <NetworkProgressPanel {...account} kind="leaderboard" />);
    await settled();
  };

  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  async function search(text: string) {
    await write('Cerca promoter per nome', text);
    await settled();
  }

  test('asks once for what was typed, and keeps the field meanwhile', async () => {
    read.mockResolvedValue(ranking([1, 2], { myPosition: { ...entry(70), self: true } }));
    await show();
    expect(screen.getByText('#70')).toBeTruthy();
    read.mockClear();
    await search('a');
    await search('an');
    expect(names()).toEqual([]);
    expect(screen.getByDisplayValue('an')).toBeTruthy();
    jest.advanceTimersByTime(300);
    await settled();
    expect(searches()).toEqual([{ query: 'an' }]);
    expect(screen.getByText('Risultati ricerca')).toBeTruthy();
  });

  test('joins the pages of one ranking, and begins anew with another', async () => {
    read.mockResolvedValue(ranking([3, 7], { nextRank: 7 }));
    await show();
    expect(canPress('Altri risultati →')).toBe(false);
    await search('persona');
    jest.advanceTimersByTime(300);
    await settled();

    read.mockResolvedValue(ranking([7, 9], { nextRank: 9 }));
    await press('Altri risultati →');
    expect(searches().at(-1)).toEqual({ query: 'persona', afterRank: 7 });
    expect(names()).toEqual(['Persona 3', 'Persona 7', 'Persona 9']);

    read.mockResolvedValue(ranking([12], { exportedAt: '2027-01-02T02:00:00.000Z' }));
    await press('Altri risultati →');
    expect(screen.getByText('La classifica è cambiata. Aggiorna per ricaricarla.')).toBeTruthy();
    expect(names()).toHaveLength(3);
    await press('Altri risultati →');
    jest.advanceTimersByTime(300);
    await settled();
    expect(names()).toEqual(['Persona 12']);
  });

  test('tells who may not see it', async () => {
    const restricted = { state: 'unavailable', reason: 'restricted', exportedAt: null } as const;
    read.mockResolvedValue(ranking([], restricted));
    await show();
    expect(screen.getByText('La classifica globale è riservata agli amministratori.')).toBeTruthy();
  });
});

describe('the activity', () => {
  const show = async () => {
    open((account) => <NetworkProgressPanel {...account} kind="activity" />);
    await settled();
  };
  const commission: ActivityItem = {
    id: 'commission',
    kind: 'commission',
    type: 'commission',
    at: exportedAt,
    title: '',
    message: 'Ordine di Anna',
    points: '12',
    level: 3,
    isRead: null,
  };
  const notice: ActivityItem = {
    ...commission,
    kind: 'notification',
    type: 'referral_active',
    isRead: false,
  };

  test('names what happened, and shows the rest at a press', async () => {
    const levels = [0, null, 3].map((level) => ({ ...commission, id: `level ${level}`, level }));
    const notices = ['a', 'b', 'c', 'd'].map((id) => ({ ...notice, id, isRead: id !== 'a' }));
    read.mockResolvedValue({ state: 'ready', exportedAt, items: [...levels, ...notices] });
    await show();
    for (const text of [
      'Commissioni amministrative · Ordine di Anna',
      'Commissione senza livello · Ordine di Anna',
      'Commissione liv. 3 · Ordine di Anna',
      '1 notifiche non lette nel feed',
    ]) {
      expect(screen.getByText(text)).toBeTruthy();
    }
    expect(screen.getAllByText('Referral attivo')).toHaveLength(2);
    await press('Mostra tutte (7)');
    expect(screen.getAllByText('Referral attivo')).toHaveLength(4);
    expect(canPress('Mostra meno')).toBe(true);
  });

  test('says what is wrong, and tries again', async () => {
    read.mockRejectedValue(new ApiError(403));
    await show();
    expect(screen.getByText('Il tuo account non è ancora abilitato a questi dati.')).toBeTruthy();
    read.mockResolvedValue({ state: 'ready', exportedAt, items: [] });
    await press('Riprova');
    expect(screen.getByText('Nessuna attività recente.')).toBeTruthy();
  });
});
