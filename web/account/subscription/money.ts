/** From minor units, such as cents. */
export const formatBillingAmount = (amount: number, currency: string) =>
  new Intl.NumberFormat('en-US', { style: 'currency', currency: currency.toUpperCase() }).format(
    amount / 100,
  );

/** Without a symbol, and exact to a tenth of a cent. */
export const formatBillingFee = (amount: number) =>
  new Intl.NumberFormat('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 3 }).format(amount / 100);
