/*
 * Shows a dialog with premade stations that fit a business type, each with a button that adds it
 * to the library. The dialog mounts its content only while there is a business, so each opening
 * starts a new search. The answer is then filtered against the library in the store, which makes a
 * station leave the list once its id is in the library. Adding goes through a permission check
 * first and then through a store action.
 */
import { Modal } from 'antd';
import { useLayoutEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { requirePermission } from '../../core/auth/permissions';
import { selectLibraryItemIds } from '../../core/library/librarySelectors';
import { useLoad } from '../../core/requests/useLoad';
import { stationsApi } from '../../core/stations/stationsApi';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast } from '../../core/toasts';
import { addPremadeStation } from '../../content/menus/libraryAdditions';
import { IconButton } from '../../kit/buttons/IconButton';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { returnFocus } from '../../kit/screen/keepFocus';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { getCreatorName, type MediaItem } from '../../media/mediaItem';
import type { BusinessChoice } from './detailsValues';
import './RecommendedStationsModal.css';

/**
 * One prop carries both the data and the open state, so the dialog can't be open without a
 * business to search for.
 */
type RecommendedStationsModalProps = {
  /** `null` closes the dialog. */
  business: BusinessChoice | null;
  onClose: () => void;
};

/** Suggests stations for the business type that the user has just saved. */
export function RecommendedStationsModal({ business, onClose }: RecommendedStationsModalProps) {
  const { t } = useTranslation('home');
  return (
    <Modal
      open={business !== null}
      onCancel={onClose}
      title={t('Recommendations for me')}
      width={1210}
      footer={null}
      centered
      destroyOnHidden
    >
      {business && <RecommendedStations {...business} />}
    </Modal>
  );
}

/**
 * Limits the one page that is requested. Stations already in the library are removed afterwards,
 * so fewer may be shown.
 */
const MAX_STATIONS = 30;

/**
 * Searches for the specialty first and falls back to the whole business type if that finds
 * nothing. With a specialty of `null` there is one request; with a specialty that has no stations
 * there are two, one after the other. A failed request rejects the whole search.
 */
async function findStations({ type, specialty }: BusinessChoice) {
  const query = { businessType: type, limit: MAX_STATIONS, page: 1 };
  const ofSpecialty = specialty
    ? await stationsApi.fetchPreMadeStations({ ...query, subBusinessType: specialty })
    : [];
  return ofSpecialty.length > 0 ? ofSpecialty : stationsApi.fetchPreMadeStations(query);
}

function RecommendedStations(business: BusinessChoice) {
  const { t } = useTranslation(['home', 'businessType', 'search']);
  // The empty list makes this run once per opening, before the browser paints. Whatever function
  // `returnFocus` returns is run as the cleanup when the content unmounts.
  useLayoutEffect(returnFocus, []);
  const load = useLoad(business, findStations);
  const found = load.status === 'answered' ? load.answer : undefined;
  const libraryIds = useAppSelector(selectLibraryItemIds);
  // Until there is an answer, and also after a failure, this is an empty list. The fallback is
  // inside the memo, so the same array is kept between renders.
  const stations = useMemo(() => found?.filter(({ id }) => !libraryIds.has(id)) ?? [], [found, libraryIds]);
  // Prefers the station's own description, then a line with its creator. Without either, the falsy
  // creator value is passed on.
  const describe = (item: MediaItem) => {
    if (item.type !== 'PREMADE-STATION') return '';
    const creator = getCreatorName(item);
    return item.description || (creator && `${t('By', { ns: 'search' })} ${creator}`);
  };
  return (
    <div className="recommended-stations">
      <ExpandableItemList
        title={t('Stations for {{business_type}}', {
          business_type: t(business.type, { ns: 'businessType' }),
        })}
        items={stations}
        loading={load.status === 'waiting'}
        hideContextMenu
        openInNewTab
        getDescription={describe}
        getPrimaryAction={renderAddButton}
        emptyState={<EmptyState icon={<MusicIcon size={48} />} title={t('No stations to show')} />}
      />
    </div>
  );
}

/**
 * Gives `false` for other item types, which React renders as nothing.
 */
const renderAddButton = (item: MediaItem) =>
  item.type === 'PREMADE-STATION' && <AddStationButton id={item.id} />;

function AddStationButton({ id }: { id: string }) {
  const { t } = useTranslation('playlist');
  const dispatch = useAppDispatch();
  const [isAdding, setIsAdding] = useState(false);
  const add = async () => {
    setIsAdding(true);
    // The action reports failure by a falsy result, so the toast depends on that value and not on
    // a caught error.
    if (!(await dispatch(addPremadeStation(id)))) showErrorToast(t('Failed to add station'));
    setIsAdding(false);
  };
  return (
    <IconButton
      label={t('Add to Your Library')}
      icon={<PlusIcon />}
      disabled={isAdding}
      onClick={event => {
        // Keeps the click from also reaching handlers of the surrounding list item.
        event.stopPropagation();
        // The button is disabled from within the callback, so it stays usable if the permission
        // check doesn't run it.
        requirePermission('station:create', () => void add());
      }}
    />
  );
}
