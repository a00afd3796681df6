/*
 * Condenses the context replies of four areas into flags and store ids. One call sorts the replies
 * into lists of stores, the first id of each list is taken, and the flags are derived from those
 * ids, so a flag and its store can't disagree.
 */
import { managementAccess } from '#/member/managementAccess';

type Merchant = string | undefined;

/** What the signed-in person may manage, with the first store of each kind. */
export type ManagementCapabilities = {
  work: boolean;
  workspace: boolean;
  catalog: boolean;
  staffPermissions: boolean;
  payroll: boolean;
  people: boolean;
  shopManagement: boolean;
  merchant: Merchant;
  catalogMerchant: Merchant;
  peopleMerchant: Merchant;
  payrollMerchant: Merchant;
  staffMerchant: Merchant;
  shopMerchant: Merchant;
  operationalMerchant: Merchant;
};

/** Reads the "context" replies of the delivery, shop, payroll and employee areas; any may be missing. */
export function quickToolAccess(
  delivery?: unknown,
  shop?: unknown,
  payroll?: unknown,
  employee?: unknown,
): ManagementCapabilities {
  const access = managementAccess(delivery, shop, payroll, employee);
  // An empty list gives undefined here, which turns the matching flag to false.
  const operationalMerchant = access.operationsMerchants[0]?.id;
  const shopMerchant = access.shopMerchants[0]?.id;
  const catalogMerchant = access.catalogMerchants[0]?.id;
  const staffMerchant = access.staffPermissionMerchants[0]?.id;
  const payrollMerchant = access.payrollMerchants[0]?.id;
  const peopleMerchant = access.peopleMerchants[0]?.id;
  // The order decides which store the workspace opens on: a shop store comes before a catalogue
  // one, and people last. The operational store is left out, so operations alone give work true
  // but workspace false.
  const merchant = shopMerchant ?? catalogMerchant ?? staffMerchant ?? payrollMerchant ?? peopleMerchant;
  return {
    work: !!operationalMerchant,
    workspace: !!merchant,
    catalog: !!catalogMerchant,
    staffPermissions: !!staffMerchant,
    payroll: !!payrollMerchant,
    people: !!peopleMerchant,
    shopManagement: !!shopMerchant,
    merchant,
    catalogMerchant,
    peopleMerchant,
    payrollMerchant,
    staffMerchant,
    shopMerchant,
    operationalMerchant,
  };
}
