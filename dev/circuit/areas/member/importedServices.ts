import type {
  PersonalServicesView,
  ServiceKind,
  ServiceRecord,
  ServiceSection,
} from '#/account/imported/importedServices';
import { viewArea } from '../../machine/viewArea';
import type { Person } from '../../town/people';

/** What the members had on the former platform. */
export const importedServices = viewArea('me', {
  support: ({ person }) => view(person, 'support'),
  slack: ({ person }) => view(person, 'slack'),
  onboarding: ({ person }) => view(person, 'onboarding'),
});

const exportedAt = '2026-06-30T22:00:00.000Z';

function view(person: Person, section: ServiceSection): Omit<PersonalServicesView, 'records'> & Records {
  const account = { accountId: person.userId, section, mode: 'read_only_snapshot' as const };
  if (!person.memberId) return { ...account, state: 'not_provisioned', exportedAt: null, records: [] };
  return { ...account, state: 'ready', exportedAt, records: records[section]?.(person) ?? [] };
}

type Records = { records: Given[] };
type Given = Pick<ServiceRecord, 'id' | 'name'> & { kind: ServiceKind } & Partial<ServiceRecord>;

const records: Partial<Record<ServiceSection, (person: Person) => Given[]>> = {
  support: ({ name }) => [
    {
      id: 'ticket-2041',
      kind: 'support_conversation',
      name: 'Punti non accreditati dopo la cena',
      status: 'Chiusa',
      at: '2026-03-14T19:42:00.000Z',
    },
    message('m-1', 'ticket-2041', name, '2026-03-14T19:42:00.000Z', [
      'Buonasera, ieri ho pagato 38,50 € ma non vedo i punti nel wallet.',
    ]),
    message('m-2', 'ticket-2041', 'Assistenza', '2026-03-15T08:10:00.000Z', [
      'Buongiorno, il locale ha chiuso la cassa dopo mezzanotte: i punti sono stati accreditati stamattina.',
      'Ci scusiamo per l’attesa.',
    ]),
    {
      id: 'ticket-1877',
      kind: 'support_conversation',
      name: 'Cambio del numero di telefono',
      at: null,
    },
  ],
  slack: () => [{ id: 'slack', kind: 'slack', name: 'Slack', connected: false }],
  onboarding: ({ roles }) =>
    roles
      .filter(({ kind }) => kind === 'employee' || kind === 'driver')
      .map(({ kind }) => ({
        id: `application-${kind}`,
        kind: 'application',
        name: kind === 'driver' ? 'Candidatura come driver' : 'Candidatura come dipendente',
        status: 'Approvata',
        at: '2025-11-04T10:15:00.000Z',
        content: 'Disponibile la sera e nel fine settimana.',
      })),
};

function message(id: string, conversationId: string, name: string, at: string, lines: string[]): Given {
  return { id, kind: 'support_message', name, at, conversationId, content: lines.join('\n') };
}
