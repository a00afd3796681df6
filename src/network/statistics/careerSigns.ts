import type { CareerLevel } from './career';

export const careerSigns: Record<CareerLevel['name'], string> = {
  Cliente: '👤',
  Promotore: '⭐',
  Leader: '🔥',
  Manager: '💎',
  Direttore: '👑',
};
