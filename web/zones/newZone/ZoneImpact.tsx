import type { User } from '../../core/auth/authTypes';
import { isStoreBuild } from '../../core/config';
import { useLoad } from '../../core/requests/useLoad';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import type { SubscriptionLevel } from '../../core/users/billingTypes';
import { KitAlert } from '../../kit/pageParts/KitAlert';
import { Skeleton } from '../../kit/waiting/Skeleton';
import './ZoneImpact.css';

type Translate = (key: string, options?: Record<string, unknown>) => string;

type Payer = Pick<User, 'role'> | null;

/** Whether the user's own subscription pays for the zones, and not that of the location. */
export const paysForZones = (level: SubscriptionLevel | undefined, user: Payer) =>
  level === 'brand-admin' || user?.role === 'location-admin' || user?.role === 'location';

type ZoneImpactProps = {
  baseDescription: string;
  /** Undefined if loading has failed: the warning about the subscription is shown anyway. */
  level: SubscriptionLevel | undefined;
  user: Payer;
  tLabel: Translate;
};

/** Explains what a zone is, and which subscription pays for a new one. */
export const ZoneImpact = ({ baseDescription, level, user, tLabel }: ZoneImpactProps) => (
  <div className="zone-impact">
    <p>{baseDescription}</p>
    {!isStoreBuild() && level !== 'none' && (
      <KitAlert
        message={tLabel(
          paysForZones(level, user)
            ? 'Adding a new zone will impact your subscription'
            : 'Adding a new zone will impact the subscription of the location',
        )}
      />
    )}
  </div>
);

type SubscriptionImpactAlertProps = Omit<ZoneImpactProps, 'level'>;

/** `ZoneImpact` that loads the subscription level itself. */
export function SubscriptionImpactAlert(props: SubscriptionImpactAlertProps) {
  const load = useLoad('level', getSubscriptionLevel);
  if (load.status !== 'waiting')
    return <ZoneImpact {...props} level={load.status === 'answered' ? load.answer.level : undefined} />;
  return (
    <div className="zone-impact">
      <p>{props.baseDescription}</p>
      <Skeleton width="100%" height={42} radius={8} />
    </div>
  );
}
