/*
 * Draws the comparison groups as one table with a column per tier, and a heading row above the
 * features of a group. A row states only the lowest tier that has the feature; the marks follow
 * from the position of a column in `TIERS`. With 'summit' at index 1, the column at index 0 gets a
 * cross, and those at 1 and 2 get a check.
 */
import { Fragment } from 'react';
import { useTranslation } from 'react-i18next';
import { CheckIcon, CloseIcon } from '../../kit/icons/actionIcons';
import { withColon } from '../../texts/formats';
import { PLAN_COMPARISON_GROUPS, TIER_NAMES, TIERS } from './planFeatures';
import { FeatureText } from './PricingPlanCard';
import './PlanComparisonTable.css';

/** A table of all features and the plans that include them. */
export function PlanComparisonTable() {
  const { t } = useTranslation('pricing');
  // The headings come from `TIER_NAMES`, but the cells from `TIERS`, and the two are matched by
  // index. Both must keep the same order, or marks would stand under the wrong plan and be
  // announced with its name.
  const names = Object.values(TIER_NAMES).map(name => t(name));
  return (
    <table className="plan-comparison">
      <thead>
        <tr>
          <th scope="col">{t('Feature')}</th>
          {names.map(name => (
            <th key={name} scope="col">
              {name}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {PLAN_COMPARISON_GROUPS.map(({ title, rows }) => (
          <Fragment key={title}>
            <tr className="plan-comparison-group">
              <th scope="colgroup" colSpan={names.length + 1}>
                {t(title)}
              </th>
            </tr>
            {rows.map(([feature, from]) => (
              <tr key={feature}>
                <th scope="row">
                  <FeatureText feature={feature} />
                </th>
                {TIERS.map((tier, at) => (
                  <td key={tier}>
                    <Mark isIncluded={at >= TIERS.indexOf(from)} plan={names[at] ?? ''} />
                  </td>
                ))}
              </tr>
            ))}
          </Fragment>
        ))}
      </tbody>
    </table>
  );
}

/** Screen readers announce "Summit: ✓". */
const Mark = ({ isIncluded, plan }: { isIncluded: boolean; plan: string }) => (
  <span
    className={isIncluded ? 'is-included' : ''}
    role="img"
    aria-label={`${withColon(plan)} ${isIncluded ? '✓' : '✕'}`}
  >
    {isIncluded ? <CheckIcon size={18} /> : <CloseIcon size={14} />}
  </span>
);
