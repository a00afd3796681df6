const validForMs = 30_000;

let pending: { merchant: string; userId: string; at: number } | null = null;

/** Remembers, for a short while, which driver's chat the drivers' section should open. */
export function setPendingDriverChat(merchant: string, userId: string, at = Date.now()): void {
  pending = { merchant, userId, at };
}

/** The driver whose chat this store should open, if one was asked for just now; asking forgets it. */
export function takePendingDriverChat(merchant: string, now = Date.now()): { userId: string } | undefined {
  const asked = pending;
  pending = null;
  if (asked?.merchant !== merchant || now - asked.at >= validForMs) return undefined;
  return { userId: asked.userId };
}
