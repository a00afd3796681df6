type Facts = {
  /** May open a store's workspace. */
  pv: boolean;
  /** Is an approved driver of some store. */
  driver: boolean;
  /** Some store has the person in its staff, or is about to. */
  employee: boolean;
  admin: boolean;
  /** The stores where the person works could be read. */
  known: boolean;
};

/** Which operational rows the account tab offers. The ways into work are for people without any. */
export function hubEntries({ pv, driver, employee, admin, known }: Facts) {
  return { pv, driver, work: employee, admin, onboarding: known && !pv && !driver && !employee };
}
