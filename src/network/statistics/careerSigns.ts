import type { CareerLevel } from '#/wallet/career';

export const careerSigns: Record<CareerLevel['name'], string> = {
  Cliente: '👤',
  Promotore: '⭐',
  Leader: '🔥',
  Manager: '💎',
  Direttore: '👑',
};
