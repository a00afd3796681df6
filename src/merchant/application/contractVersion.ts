/** An application names the contract by its version alone: another text takes another version. */
export const PV_CONTRACT_VERSION = '2.1-revisione-legale';
export const PV_CONTRACT_DATE = '04/09/2026';
