/** What somebody may do with one store's team. */
export type TeamAccess = {
  /** The day itself: who is there, the reports, and the people as they are. */
  operationalAccess: boolean;
  peopleAccess: boolean;
  schedulingAccess: boolean;
  supervisionAccess: boolean;
  payrollAccess: boolean;
  staffPermissionAccess: boolean;
};

export type TeamSection =
  | 'home'
  | 'supervision'
  | 'planning'
  | 'people'
  | 'newPerson'
  | 'activation'
  | 'payroll'
  | 'staff'
  | 'reports'
  | 'attendance';

type Tab = {
  key: string;
  label: string;
  icon: string;
  section: TeamSection;
  /** The sections that show under it. */
  holds: TeamSection[];
  /** One of these rights opens it; without any it is open to all. */
  needs?: (keyof TeamAccess)[];
};

export const teamTabs: readonly Tab[] = [
  {
    key: 'today',
    label: 'Oggi',
    icon: 'UserCheck',
    section: 'home',
    holds: ['home', 'supervision', 'payroll', 'attendance'],
  },
  {
    key: 'people',
    label: 'Persone',
    icon: 'Users',
    section: 'people',
    holds: ['people', 'newPerson'],
    needs: ['peopleAccess', 'operationalAccess'],
  },
  {
    key: 'schedule',
    label: 'Turni',
    icon: 'CalendarDays',
    section: 'planning',
    holds: ['planning'],
    needs: ['schedulingAccess'],
  },
  {
    key: 'permissions',
    label: 'Permessi',
    icon: 'Shield',
    section: 'staff',
    holds: ['staff'],
    needs: ['staffPermissionAccess'],
  },
  {
    key: 'reports',
    label: 'Report',
    icon: 'BarChart3',
    section: 'reports',
    holds: ['reports'],
    needs: ['operationalAccess'],
  },
];

export function teamTabSection(tab: string): TeamSection {
  return teamTabs.find(({ key }) => key === tab)?.section ?? 'reports';
}

export function isTabOpen({ needs }: Tab, access: TeamAccess): boolean {
  return needs === undefined || needs.some((right) => access[right]);
}

/** What can stand in the department's place of content. */
export type TeamContent =
  | 'home'
  | 'supervision'
  | 'planning'
  | 'register'
  | 'activationCode'
  | 'peopleList'
  | 'payroll'
  | 'permissions'
  | 'reports'
  | 'attendance';

/** Whoever may decide about people gets the register, and whoever may only see them the list. */
const contents: [TeamContent, keyof TeamAccess, TeamSection[]][] = [
  ['supervision', 'supervisionAccess', ['supervision']],
  ['planning', 'schedulingAccess', ['planning']],
  ['register', 'peopleAccess', ['people', 'activation', 'newPerson']],
  ['activationCode', 'operationalAccess', ['activation']],
  ['peopleList', 'operationalAccess', ['people', 'newPerson']],
  ['payroll', 'payrollAccess', ['payroll']],
  ['permissions', 'staffPermissionAccess', ['staff']],
  ['reports', 'operationalAccess', ['reports']],
  ['attendance', 'operationalAccess', ['attendance']],
];

/** What a section shows to somebody with these rights: the home where they have none for it. */
export function contentOf(section: TeamSection, access: TeamAccess): TeamContent {
  const found = contents.find(([, right, sections]) => sections.includes(section) && access[right]);
  return found?.[0] ?? 'home';
}

/** Where a person's page can lead. */
export type PersonSection = 'attendance' | 'reports' | 'planning' | 'staff' | 'payroll';

export function personSections(access: TeamAccess): PersonSection[] {
  const sections: [PersonSection, keyof TeamAccess][] = [
    ['attendance', 'operationalAccess'],
    ['reports', 'operationalAccess'],
    ['planning', 'schedulingAccess'],
    ['staff', 'staffPermissionAccess'],
    ['payroll', 'payrollAccess'],
  ];
  return sections.flatMap(([section, right]) => (access[right] ? section : []));
}
