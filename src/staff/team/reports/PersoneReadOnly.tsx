import { useState } from 'react';
import { View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { usePageTop } from '#/ui/pageTop';
import type { OperationsAttendance, OperationsProfile } from '../../hub/operationsView';
import { orderedEmployeePeople } from '../people/peopleOrder';
import type { PersonSection } from '../teamSections';
import { PersonDetailNb } from './PersonDetailNb';
import { PersoneListNb, type TeamPerson } from './PersoneListNb';

type Props = {
  profiles: OperationsProfile[];
  attendance: OperationsAttendance[];
  locale: string;
  sections: PersonSection[];
  onOpenSection(section: PersonSection): void;
  loaded: boolean;
};

/** The store's people for whoever sees its day and decides nothing about them. */
export function PersoneReadOnly({ profiles, loaded, ...page }: Props) {
  const [search, setSearch] = useState('');
  const [showsFormer, setShowsFormer] = useState(false);
  const [openId, setOpenId] = useState<string>();
  const people = peopleOf(profiles, page.attendance);
  const person = people.find(({ profileId }) => profileId === openId);
  const close = () => setOpenId(undefined);
  useNativeBack(person !== undefined, close, backLevel.detail);
  const top = usePageTop(person?.profileId);
  return (
    <View ref={top}>
      {person ? (
        <PersonDetailNb {...page} onBack={close} person={person} />
      ) : (
        <PersoneListNb
          former={showsFormer}
          hideActions
          loaded={loaded}
          locale={page.locale}
          newDisabled
          onFormer={() => setShowsFormer(!showsFormer)}
          onNew={() => {}}
          onOpen={({ profileId }) => setOpenId(profileId)}
          onQr={() => {}}
          onSearch={setSearch}
          people={orderedEmployeePeople(people, search)}
          search={search}
        />
      )}
    </View>
  );
}

/** The store's day tells of its employees when they came, and nothing of how to reach them. */
function peopleOf(profiles: OperationsProfile[], attendance: OperationsAttendance[]): TeamPerson[] {
  const present = new Set<string>();
  const lastIn = new Map<string, string>();
  for (const { employee_id: id, clock_in, clock_out } of attendance) {
    if (!clock_out) present.add(id);
    const begun = Date.parse(clock_in ?? '');
    if (clock_in && begun > (Date.parse(lastIn.get(id) ?? '') || 0)) lastIn.set(id, clock_in);
  }
  return profiles
    .filter(({ kind }) => kind === 'employee')
    .map(({ id, user_id, display_name, status }) => ({
      profileId: id,
      userId: user_id ?? null,
      displayName: display_name,
      email: '',
      phone: '',
      status: status === 'active' ? 'active' : 'inactive',
      present: present.has(id),
      lastActivityAt: lastIn.get(id) ?? null,
      rateMinor: null,
    }));
}
