/** Where a push, a link or a panel sends the shell. */
export type ShellDestination =
  | { kind: 'networkChat'; conversationId: string }
  | { kind: 'delivery'; merchant: string; delivery: string }
  | { kind: 'pvOrders' | 'driverApplications' | 'team' | 'pvStories' | 'pvStock'; merchant?: string }
  | { kind: 'pvWorkspace'; merchant: string }
  | { kind: 'driverChat'; side: 'driver'; merchant: string }
  | { kind: 'driverChat'; side: 'pv'; merchant: string; driverUserId: string }
  | { kind: 'app'; target: 'home' | 'wallet' | 'network' | 'account' | 'chat' | 'orders' | 'profile' };
