import { createContext, useContext } from 'react';
import type { Shop } from '../shop';

const Current = createContext<Shop | null>(null);

export const ShopProvider = Current.Provider;

export function useShop(): Shop {
  const shop = useContext(Current);
  if (!shop) throw new Error('There is no shop panel around this.');
  return shop;
}
