import type { ReactNode } from 'react';
import type { EmployeeStanding } from '#/roles/employeeStanding';
import type { GetToken } from '#/core/exchange';
import { InPreparation } from '#/ui/InPreparation';

export type AccountHubPanelProps = {
  origin: string;
  getToken: GetToken;
  identity?: string;
  standing: EmployeeStanding;
  onRefreshStanding(): void;
  allowedQuickKeys: string[];
  onOpenQuick(key: string): void;
  quickSettings: ReactNode;
  quickCount?: number;
  initialSection?: 'profile';
  onManagement(section: string): void;
  onDriverArea(): void;
  onNotifications(): void;
  onOrders(): void;
  onWallet(): void;
  onNetwork(): void;
  /** The count on the bell. */
  unread: number;
  onLogout?(): void;
  sessionError?: string;
  pvAccess: boolean;
  isDriver: boolean;
  /** The hub asks the shell to hide its header. */
  onBare(bare: boolean): void;
};

export function AccountHubPanel(_props: AccountHubPanelProps) {
  return <InPreparation icon="Altro" title="Altro" />;
}
