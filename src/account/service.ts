/** The quick tools that people use on duty at a store. */
const serviceTools = [
  'cash',
  'delivery',
  'pv_dashboard',
  'pv_orders',
  'pv_room',
  'pv_deliveries',
  'pv_team',
  'employee_shifts',
];

/** Whether somebody has a shift's tools to be shown together; drivers have an area of their own. */
export function serviceAvailable(allowed: string[], isDriver: boolean): boolean {
  return !isDriver && serviceTools.some((key) => allowed.includes(key));
}
