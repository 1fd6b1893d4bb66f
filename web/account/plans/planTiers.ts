export type PlanTier = 'meadow' | 'summit' | 'harbor';

/** Abbreviations of tiers in plan ids and names. */
const MARKERS = { meadow: 'mdw', summit: 'smt' } as const;

/** Returns "Summit" for "summit-eur-1-year" and "smt_eur", and '' for unknown ids. */
export function planNameFromPlanId(planId = ''): 'Meadow' | 'Summit' | '' {
  const id = planId.toLowerCase();
  const names = (tier: keyof typeof MARKERS) =>
    id.includes(tier) || id.split(/[^a-z]+/).includes(MARKERS[tier]);
  if (names('meadow')) return 'Meadow';
  return names('summit') ? 'Summit' : '';
}

/** Reads the tier from the name of a plan: "Summit yearly", "Summit_2" or "SMT". */
export function planTierName(planName: string): string {
  const [word = ''] = planName.replaceAll('_', ' ').split(' ');
  const name = word.replace(/\d/g, '');
  return name.toLowerCase() === MARKERS.summit ? 'Summit' : name;
}

export const planTierSlug = (tierName: string): PlanTier => {
  const slug = tierName.toLowerCase();
  return slug === 'meadow' || slug === 'summit' ? slug : 'harbor';
};
