/*
 * Shows the subscription's zone changes as a list that can be filtered and paged. A single request
 * fetches up to `MAX_CHANGES` entries; the filter and the pages then work on that answer in the
 * browser. `listZoneChanges` turns the answer into entries with their differences, and `History`
 * cuts out the current page for the cards. Changing the filter or the page size leads back to page
 * 1.
 */
import { Pagination } from 'antd';
import { useState } from 'react';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useLoad } from '../../core/requests/useLoad';
import { useAppSelector } from '../../core/store/hooks';
import { billingApi } from '../../core/users/billingApi';
import type { SeatChangeAction } from '../../core/users/billingTypes';
import { Select } from '../../kit/fields/Select';
import { MinusIcon, PlusIcon } from '../../kit/icons/actionIcons';
import { UserIcon } from '../../kit/icons/navigationIcons';
import { ClusterIcon } from '../../kit/icons/packageIcons';
import { CaretDownIcon } from '../../kit/icons/signIcons';
import { EmptyState, LoadError } from '../../kit/pageParts/EmptyState';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { formatDate } from '../../texts/formats';
import { isBilledByActiveZones } from './subscriptionSummary';
import { listZoneChanges, MAX_CHANGES, type ZoneChangeEntry } from './zoneChanges';
import './ZoneChangeHistory.css';

/**
 * `useLoad` hands over its key as the argument, so `MAX_CHANGES` arrives here as `limite`. It is
 * always page 1, since paging happens on the loaded list.
 */
const loadChanges = (limite: number) => billingApi.getSeatChanges({ page: 1, limite });

/** Lists when zones were added to the subscription or removed from it. */
export function ZoneChangeHistory() {
  // This check has its own component because hooks can't be called conditionally. If `History` is
  // not rendered, its request is never sent.
  const byActiveZones = useAppSelector(state => isBilledByActiveZones(selectUser(state)));
  return byActiveZones ? null : <History />;
}

function History() {
  const { t, tLabel } = useLabelPreferences();
  const load = useLoad(MAX_CHANGES, loadChanges);
  const [type, setType] = useState<SeatChangeAction | 'all'>('all');
  // Page and size share one state so that they change in a single step. Pages count from 1: page 2
  // with size 10 shows the entries at index 10 to 19.
  const [{ page, pageSize }, setShown] = useState({ page: 1, pageSize: 10 });
  if (load.status === 'failed') {
    return <LoadError title={tLabel('failedToFetchSeatChanges', { ns: 'account' })} onRetry={load.retry} />;
  }
  // The filter goes into `listZoneChanges` instead of being applied to its result, because a
  // difference refers to the previous change even when the filter hides that one.
  const entries = load.status === 'answered' ? listZoneChanges(load.answer, type) : [];
  // The pagination is hidden by the number of entries, not of pages. With 12 entries and a size of
  // 20 there is only one page, but the control stays, so the user can go back to a smaller size.
  return (
    <section className="zone-changes">
      <header>
        <div>
          <h3>{tLabel('{{zone}} changes history')}</h3>
          <p>{tLabel('View the history of {{zone}} additions and removals')}</p>
        </div>
        <Select
          aria-label={t('allTypes', { ns: 'account' })}
          value={type}
          options={[
            { value: 'all', label: t('allTypes', { ns: 'account' }) },
            { value: 'add', label: tLabel('{{zone}} added') },
            { value: 'remove', label: tLabel('{{zone}} removed') },
          ]}
          onChange={chosen => {
            setType(chosen);
            // The filtered list may be too short for the current page. On page 3 of 25 entries, a
            // filter that leaves 4 would cut from index 20 and show nothing.
            setShown({ page: 1, pageSize });
          }}
        />
      </header>
      {load.status === 'waiting' && <Skeleton width="100%" height={180} radius="var(--r-panel)" />}
      {load.status === 'answered' && entries.length === 0 && (
        <EmptyState icon={<ClusterIcon size={40} />} title={tLabel('noZoneChanges', { ns: 'account' })} />
      )}
      {entries.length > 0 && (
        <ul className="settings-box">
          {entries.slice((page - 1) * pageSize, page * pageSize).map(entry => (
            <ZoneChangeCard key={entry.id} item={entry} />
          ))}
        </ul>
      )}
      <Pagination
        align="end"
        current={page}
        pageSize={pageSize}
        total={entries.length}
        hideOnSinglePage={entries.length <= 10}
        showSizeChanger={{ suffix: <CaretDownIcon size={16} /> }}
        showTotal={(count, [from, to]) => t('shownEvents', { ns: 'controls', from, to, count })}
        onChange={(next, size) => setShown({ page: size === pageSize ? next : 1, pageSize: size })}
      />
    </section>
  );
}

const TIME_FORMAT: Intl.DateTimeFormatOptions = {
  month: 'short',
  day: '2-digit',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
};

function ZoneChangeCard({ item }: { item: ZoneChangeEntry }) {
  const { t, tLabel } = useLabelPreferences();
  // `changeAmount` is undefined when the previous quantity isn't known; then, and for 0, no
  // difference is shown. Going from 3 to 5 zones gives "+2". A negative number brings its own
  // minus sign, so only the plus is added by hand.
  const { action, createdAt, user, quantity, changeAmount } = item;
  // Decides the icon and the label, while the colour class of the difference depends on the sign
  // of `changeAmount`.
  const isAddition = action === 'add';
  return (
    <li className={`zone-change is-${action}`}>
      <span className="zone-change-sign">
        {isAddition ? <PlusIcon size={16} /> : <MinusIcon size={16} />}
      </span>
      <div>
        <span className="zone-change-tag">{tLabel(isAddition ? '{{zone}} added' : '{{zone}} removed')}</span>
        <time dateTime={createdAt}>{formatDate(createdAt, TIME_FORMAT)}</time>
      </div>
      <div className="zone-change-user">
        {user && (
          <>
            <small>{t('performedBy', { ns: 'account' })}</small>
            <span>
              <UserIcon size={14} />
              <span>{user.email}</span>
            </span>
          </>
        )}
      </div>
      <div className="zone-change-count">
        <small>{tLabel('availableZones', { ns: 'account' })}</small>
        <strong>{quantity}</strong>
        {changeAmount !== undefined && changeAmount !== 0 && (
          <span className={changeAmount > 0 ? 'is-more' : 'is-less'}>
            {changeAmount > 0 ? `+${changeAmount}` : changeAmount}
          </span>
        )}
      </div>
    </li>
  );
}
