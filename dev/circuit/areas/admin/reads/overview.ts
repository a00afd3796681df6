import type { Circuit } from '../../../machine/call';
import { membersOf } from '../../../town/members';
import { issuesOf } from '../../delivery/issues';
import { requestsOf } from '../../member/support';
import { shopsOf } from '../../shop/shops';
import { rechargesOf } from '../../stock/recharges';
import { applicationsOf } from '../../store/applications';
import { lateOrders } from './health';

type Signal = {
  key: string;
  label: string;
  detail: string;
  severity: 'critical' | 'high' | 'medium' | 'low';
  priorityScore: number;
  count: number;
  actionLabel: string;
  target: string;
};

/** What waits for an administrator, most urgent first. */
export function overview(circuit: Circuit) {
  const openSupport = circuit.people
    .flatMap((person) => requestsOf(person, circuit))
    .filter(({ status }) => status === 'open').length;
  const attention = signals(circuit, openSupport).filter(({ count }) => count > 0);
  const [first] = attention;
  return {
    attentionAreas: attention.length,
    highPriorityAreas: attention.filter(({ severity }) => ['critical', 'high'].includes(severity)).length,
    priorityIndex: first?.priorityScore ?? 0,
    approvedPV: shopsOf(circuit).filter(({ enabled }) => enabled).length,
    players: membersOf(circuit).length,
    openSupport,
    attention,
    topPriority: first ? { ...first, impactLabel: '' } : null,
    updatedAt: new Date(circuit.now()).toISOString(),
  };
}

function signals(circuit: Circuit, openSupport: number): Signal[] {
  const coins = shopsOf(circuit)
    .flatMap((shop) => rechargesOf(shop, circuit))
    .filter(({ status, method }) => status === 'pending' && method === 'manual');
  const applications = applicationsOf(circuit).filter(({ status }) => status === 'pending');
  return [
    {
      key: 'delivery',
      label: 'Problemi consegna',
      detail: 'Segnalazioni driver',
      severity: 'critical',
      priorityScore: 90,
      count: issuesOf(circuit).filter(({ status }) => status !== 'resolved').length,
      actionLabel: 'Apri',
      target: 'ops_delivery',
    },
    {
      key: 'support',
      label: 'Supporto clienti',
      detail: 'Ticket e conversazioni',
      severity: 'high',
      priorityScore: 75,
      count: openSupport,
      actionLabel: 'Rispondi',
      target: 'st_support',
    },
    {
      key: 'coins',
      label: 'Acquisti Coin',
      detail: 'Richieste da approvare',
      severity: 'high',
      priorityScore: 70,
      count: coins.length,
      actionLabel: 'Apri',
      target: 'st_coins',
    },
    {
      key: 'orders',
      label: 'Ordini aperti',
      detail: 'Aperti da più di un’ora',
      severity: 'medium',
      priorityScore: 55,
      count: lateOrders(circuit).length,
      actionLabel: 'Apri',
      target: 'sys_health',
    },
    {
      key: 'applications',
      label: 'Nuove Candidature PV',
      detail: 'Richieste da approvare',
      severity: 'low',
      priorityScore: 40,
      count: applications.length,
      actionLabel: 'Apri',
      target: 'pv_management',
    },
  ];
}
