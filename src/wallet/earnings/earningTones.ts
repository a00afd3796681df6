/** The colours of what a member earns, alike in every figure. */
export const earningTones = { cashback: '#e61e4b', commission: '#23c483', bonus: '#e0b45a' };
