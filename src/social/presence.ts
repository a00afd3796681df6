import type { GetToken } from '#/core/requests/exchange';

/** Shares the member's position with friends. There is no friends' map yet, so nothing is sent. */
export function usePresenceSharing(_origin?: string, _identity?: string, _getToken?: GetToken): void {}
