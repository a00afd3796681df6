import { iconPaths } from '#/ui/iconPaths';

const speaker = 'M4.5 9h3.3l4.7-4v14l-4.7-4H4.5a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1z';

/** The shop's own names; what the shell has drawn already looks the same here. */
export const shopIconPaths = {
  sparkles:
    'M10 4.6c1.1 5.2 2.9 7 8 8.1-5.1 1.1-6.9 2.9-8 8.1-1.1-5.2-2.9-7-8-8.1 5.1-1.1 6.9-2.9 8-8.1zM18.9 2.4c.4 1.8.9 2.3 2.6 2.7-1.7.4-2.2.9-2.6 2.7-.4-1.8-.9-2.3-2.6-2.7 1.7-.4 2.2-.9 2.6-2.7z',
  receipt:
    'M5 3.5h14v17.2l-2.33-1.6-2.33 1.6L12 19.1l-2.33 1.6-2.34-1.6L5 20.7zM8.5 7.8h7M8.5 11.3h7M8.5 14.8h4',
  minus: iconPaths.Minus,
  plus: iconPaths.Plus,
  edit: iconPaths.Edit,
  user: iconPaths.User,
  calendar: iconPaths.Calendar,
  globe:
    'M3 12a9 9 0 1 1 18 0 9 9 0 1 1-18 0zM3 12h18M12 3c2.6 2.5 3.9 5.6 3.9 9s-1.3 6.5-3.9 9c-2.6-2.5-3.9-5.6-3.9-9S9.4 5.5 12 3z',
  volume: `${speaker}M15.8 8.9a4.4 4.4 0 0 1 0 6.2M18.4 6.3a8 8 0 0 1 0 11.4`,
  volumeOff: `${speaker}M16.2 9.5l5 5M21.2 9.5l-5 5`,
  chart: iconPaths.TrendingUp,
  cart: iconPaths.ShoppingCart,
  clock: iconPaths.Clock,
  check: iconPaths.Check,
  close: iconPaths.Close,
  bell: iconPaths.Bell,
  box: iconPaths.Consegne,
  print: iconPaths.Printer,
  phone: iconPaths.Phone,
  chevron: iconPaths.ChevronDown,
  coins: iconPaths.Coins,
  search: iconPaths.Search,
  gift: iconPaths.Gift,
};

export type ShopIconName = keyof typeof shopIconPaths;
