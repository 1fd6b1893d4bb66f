/*
 * Shows a reseller the totals of the business, a searchable list of clients and a dialog to invite
 * more. The page starts two requests, and their results come back through the `users` part of the
 * store, from which the parts below read them. Until there is something to show, a skeleton takes
 * the place of totals and list. The state of the invitation dialog lives in the page, because both
 * the header and the empty list can open it.
 */
import { Input } from 'antd';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { getClientId } from '../../core/users/clientId';
import { fetchImpersonatableUsers, fetchResellerSummary } from '../../core/users/usersOperations';
import type { ResellerSummary } from '../../core/users/userTypes';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { CostIcon, MarginIcon, PercentIcon, RevenueIcon } from '../../kit/icons/consoleIcons';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { ClientsIcon, ClusterIcon } from '../../kit/icons/packageIcons';
import { ConsoleCard } from '../../kit/pageParts/ConsoleCard';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { PageHeader } from '../../kit/pageParts/PageHeader';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { ClientCard } from './ClientCard';
import { findClients, formatFigure, toFigure } from './clientRules';
import { InviteBrandAdminModal } from './InviteBrandAdminModal';
import './UserManagementPage.css';

/** A reseller's clients, with costs and revenue. */
export function UserManagementPage({ container }: PageProps) {
  const { t } = useTranslation('userManagement');
  const { nouns } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const section = useRef<HTMLElement>(null);
  // Used just as a dependency of the effect below: when the role changes, the clients and the
  // totals are loaded again.
  const role = useAppSelector(state => selectUser(state)?.role);
  const [isInviting, setIsInviting] = useState(false);
  useEffect(() => {
    void dispatch(fetchImpersonatableUsers());
    void dispatch(fetchResellerSummary());
  }, [dispatch, role]);

  // Waits only as long as a part that is loading has nothing to show yet. With three clients in
  // the store, a reload of the list keeps them on the screen. This matters because the skeleton
  // unmounts `Clients`, and the search text would be lost with it. Saving a client's price loads
  // the totals again, too.
  const isWaiting = useAppSelector(
    ({ users }) =>
      (users.loading && users.users.length === 0) || (users.resellerSummaryLoading && !users.resellerSummary),
  );
  const invite = () => setIsInviting(true);
  return (
    <section ref={section}>
      <PageHeader
        container={container}
        sectionContainer={section}
        title={t('Users Management')}
        subtitle={t('Manage your clients and their locations', nouns)}
        extra={<WhiteButton size="small" title={t('Invite New Client')} onClick={invite} />}
      />
      <div className="clients-page">{isWaiting ? <ClientsSkeleton /> : <Clients onInvite={invite} />}</div>
      <InviteBrandAdminModal open={isInviting} onClose={() => setIsInviting(false)} />
    </section>
  );
}

/**
 * Draws the totals, the search field and the cards. The totals are left out while the store has
 * none, so the list doesn't depend on them.
 */
function Clients({ onInvite }: { onInvite: () => void }) {
  const { t } = useTranslation('userManagement');
  const { users, resellerSummary } = useAppSelector(state => state.users);
  const [search, setSearch] = useState('');
  // An empty list and a search without a match both end in the same empty state below. The search
  // field is disabled just for the first case, so that a search can be changed or cleared.
  const shown = useMemo(() => findClients(users, search), [users, search]);
  const searchText = t('Search clients by company or email');
  return (
    <>
      {resellerSummary && <Summary summary={resellerSummary} />}
      <Input
        className="clients-search"
        size="large"
        allowClear
        prefix={<SearchIcon size={16} />}
        placeholder={searchText}
        aria-label={searchText}
        disabled={users.length === 0}
        value={search}
        onChange={event => setSearch(event.target.value)}
      />
      {shown.length > 0 ? (
        <ul className="clients-grid">
          {shown.map(client => (
            <ClientCard key={getClientId(client) ?? client.email} client={client} />
          ))}
        </ul>
      ) : (
        <EmptyState
          icon={<ClientsIcon size={56} />}
          title={t('No clients found')}
          text={t('Invite your first client to get started')}
          action={<WhiteButton title={t('Invite New Client')} onClick={onInvite} />}
        />
      )}
    </>
  );
}

/**
 * Figures that are missing or not numeric show as 0. The margin arrives as a percentage, but the
 * `percent` style multiplies by 100, so it is divided first: 25 becomes 0.25 and shows as 25%.
 */
function Summary({ summary }: { summary: ResellerSummary }) {
  const { t } = useTranslation('userManagement');
  return (
    <div className="clients-summary">
      <ConsoleCard title={t('Total zones')} value={formatFigure(summary.totalZones)} icon={<ClusterIcon />} />
      <ConsoleCard title={t('Total cost')} value={formatFigure(summary.totalCost)} icon={<CostIcon />} />
      <ConsoleCard
        title={t('Total revenue')}
        value={formatFigure(summary.totalRevenue)}
        icon={<RevenueIcon />}
      />
      <ConsoleCard
        title={t('Margin amount')}
        value={formatFigure(summary.marginAmount)}
        icon={<MarginIcon />}
      />
      <ConsoleCard
        title={t('Margin percent')}
        value={formatFigure(toFigure(summary.marginPercent) / 100, { style: 'percent' })}
        icon={<PercentIcon />}
      />
    </div>
  );
}

/**
 * Uses the class names of the real page, and five boxes for the five totals, so that the layout
 * moves little when the data arrives.
 */
const ClientsSkeleton = () => (
  <div aria-busy>
    <div className="clients-summary">
      {[0, 1, 2, 3, 4].map(index => (
        <Skeleton key={index} height={80} radius={12} />
      ))}
    </div>
    <Skeleton className="clients-search" height={40} radius={8} />
    <div className="clients-grid">
      {[0, 1].map(index => (
        <Skeleton key={index} height={212} radius={12} />
      ))}
    </div>
  </div>
);
