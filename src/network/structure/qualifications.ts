import { colours } from '#/ui/theme';
import type { NetworkTreeNode } from '#/wallet/networkTree';

/** The qualifications that the drawings tell apart, the highest first. */
export const qualificationColours = {
  Ambassador: '#e0b45a',
  Direttore: '#8b5cf6',
  Manager: '#3b82f6',
  Leader: '#23c483',
  Promotore: colours.brand,
};

export type Qualification = keyof typeof qualificationColours;
export const qualifications = Object.keys(qualificationColours) as Qualification[];

const grey = '#7f8796';

export function accentOf({ qualification }: NetworkTreeNode): string {
  return qualificationColours[qualification as Qualification] ?? grey;
}
