/*
 * Shows a bar for the zones selected in one location, with a checkbox for all of them, a count,
 * and a menu that assigns a station, playlist or schedule. The parent owns the selection, and the
 * bar only asks for a new one through `onSelectionChange`. A pick in the menu goes to `assign`,
 * whose progress appears on the button.
 */
import { Checkbox } from 'antd';
import { useLabelPreferences } from '../../core/labels';
import { selectMyPlaylists, selectMySchedules, selectMyStations } from '../../core/library/librarySelectors';
import { useAppSelector } from '../../core/store/hooks';
import type { Zone } from '../../core/zones/zoneTypes';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { AssignButton } from '../defaultMedia/AssignButton';
import { buildMediaGroups } from '../defaultMedia/mediaGroups';
import { useAssignMedia, type PickedMedia } from '../defaultMedia/useAssignMedia';

type BatchZoneActionsProps = {
  locationId: string;
  zones: Zone[];
  /** The ids of the selected `zones`. */
  selectedZoneIds: readonly string[];
  onSelectionChange: (zoneIds: readonly string[]) => void;
};

/** Assigns the same media to several zones of a location. */
export function BatchZoneActions({
  locationId,
  zones,
  selectedZoneIds,
  onSelectionChange,
}: BatchZoneActionsProps) {
  const { t, zoneLabelPlural } = useLabelPreferences();
  const { assign, progress } = useAssignMedia(`location ${locationId}`);
  // Stands after the hooks, which React needs in the same order at each render. Clearing the
  // checkbox empties the selection and so hides the bar.
  if (selectedZoneIds.length === 0) return null;

  // Compares only the counts, so the selection must hold no duplicates and no zones of other
  // locations. With 2 of 3 zones the checkbox is indeterminate.
  const areAllSelected = selectedZoneIds.length === zones.length;
  const pick = async (media: PickedMedia) => {
    // The selection is cleared only if `assign` reports success. Otherwise it stays, and the user
    // can try again.
    if (await assign(selectedZoneIds, media, zones)) onSelectionChange([]);
  };
  return (
    <div className="batch-zone-actions">
      <Checkbox
        checked={areAllSelected}
        indeterminate={!areAllSelected}
        onChange={({ target }) => onSelectionChange(target.checked ? zones.map(({ id }) => id) : [])}
      >
        {t('Select All')}
      </Checkbox>
      <span>
        {t('{{selected}} of {{total}} zones selected', {
          selected: selectedZoneIds.length,
          total: zones.length,
          zones: zoneLabelPlural,
        })}
      </span>
      <ActionMenuDropdown
        trigger={['click']}
        placement="bottomRight"
        items={show => <MediaEntries onPick={media => void pick(media)}>{show}</MediaEntries>}
      >
        <AssignButton progress={progress}>{t('Assign Default Media')}</AssignButton>
      </ActionMenuDropdown>
    </div>
  );
}

type MediaEntriesProps = { onPick: (media: PickedMedia) => void; children: ShowMenu };

/**
 * Draws nothing itself: it reads the library from the store and passes the finished groups to the
 * `show` function of the dropdown.
 */
function MediaEntries({ onPick, children: show }: MediaEntriesProps) {
  const { t } = useLabelPreferences();
  const station = useAppSelector(selectMyStations);
  const playlist = useAppSelector(selectMyPlaylists);
  const schedule = useAppSelector(selectMySchedules);
  return show(buildMediaGroups({ station, playlist, schedule }, t, onPick));
}
