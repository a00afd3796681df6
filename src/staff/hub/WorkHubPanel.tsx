/*
 * Offers a small menu from which an employee opens attendance, scheduling or supervision. One
 * piece of state says which tool replaces the menu, and closing a tool clears it and brings the
 * menu back.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { InPreparation } from '#/ui/InPreparation';
import { StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { EmployeeAttendancePanel } from '../attendance/EmployeeAttendancePanel';
import { EmployeeSchedulingPanel } from '../scheduling/EmployeeSchedulingPanel';
import { EmployeeSupervisionPanel } from '../supervision/EmployeeSupervisionPanel';

type Props = {
  origin: string;
  getToken: GetToken;
  initialPage: 'shifts';
  onClose(): void;
};

/** Where an employee's own tools open from. */
export function WorkHubPanel({ origin, getToken, onClose }: Props) {
  // Undefined stands for the menu itself.
  const [page, open] = useState<'attendance' | 'scheduling' | 'supervision'>();
  // The tools get an onClose of their own that leads back to the menu. The caller's onClose is
  // reached only from the menu's back button, so closing a tool does not leave the hub.
  const tool = { origin, getToken, onClose: () => open(undefined) };
  if (page === 'attendance') return <EmployeeAttendancePanel {...tool} />;
  if (page === 'scheduling') return <EmployeeSchedulingPanel {...tool} mode="self" />;
  if (page === 'supervision') return <EmployeeSupervisionPanel {...tool} mode="self" />;
  return (
    <View style={styles.hub}>
      <InPreparation icon="Clock" onBack={onClose} title="Turni" />
      <Button message="Timbro" onPress={() => open('attendance')} />
      <Button kind="quiet" message="Turni e disponibilità" onPress={() => open('scheduling')} />
      <Button kind="quiet" message="La mia supervisione" onPress={() => open('supervision')} />
    </View>
  );
}

const styles = StyleSheet.create({ hub: { gap: space.m } });
