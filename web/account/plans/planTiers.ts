export type PlanTier = 'meadow' | 'summit' | 'harbor';

/** What plan ids and names may say in place of the whole word. */
const MARKERS = { meadow: 'mdw', summit: 'smt' } as const;

/** "Summit" for "summit-eur-1-year" and "smt_eur"; the top tier has no plan of its own. */
export function planNameFromPlanId(planId = ''): 'Meadow' | 'Summit' | '' {
  const id = planId.toLowerCase();
  const names = (tier: keyof typeof MARKERS) =>
    id.includes(tier) || id.split(/[^a-z]+/).includes(MARKERS[tier]);
  if (names('meadow')) return 'Meadow';
  return names('summit') ? 'Summit' : '';
}

/** The first word of a plan's name: "Summit yearly", "Summit_2", "SMT". */
export function planTierName(planName: string): string {
  const [word = ''] = planName.replaceAll('_', ' ').split(' ');
  const name = word.replace(/\d/g, '');
  return name.toLowerCase() === MARKERS.summit ? 'Summit' : name;
}

export const planTierSlug = (tierName: string): PlanTier => {
  const slug = tierName.toLowerCase();
  return slug === 'meadow' || slug === 'summit' ? slug : 'harbor';
};
