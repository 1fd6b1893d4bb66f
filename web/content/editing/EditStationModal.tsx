/*
 * Edits a station through the shared dialog, which owns the form and calls `save` on submit. Text
 * changes go out first and the cover second, as separate requests. The result tells the dialog
 * whether to close, and closing clears the station in the store, which removes the editor.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { logError } from '../../core/log';
import { editStationModalActions } from '../../core/modals/editStationModalSlice';
import { hasEdits, pickEdits } from '../../core/requests/edits';
import { stationsApi } from '../../core/stations/stationsApi';
import type { Station } from '../../core/stations/stationTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { CoverField, saveCover, type CoverChange } from './CoverField';
import { EditDialog, readDetails, type ItemDetails } from './EditDialog';
import { showErrorToast, showSuccessToast } from '../../core/toasts';

/** Edits name, description and cover. The music of a station is edited on `EditStationPage`. */
export function EditStationModal() {
  const station = useAppSelector(state => state.editStationModal.station);
  // The key starts a new editor for another station, so a cover chosen for one cannot be saved to
  // the next.
  return station && <StationEditor key={station.id} station={station} />;
}

function StationEditor({ station }: { station: Station }) {
  const { t } = useTranslation('errors');
  const dispatch = useAppDispatch();
  // Holds the choice until saving; picking or removing a picture sends nothing by itself.
  const [cover, setCover] = useState<CoverChange>(null);
  // The saved values: if only the cover fails, the next save must not send the other fields again.
  const [before, setBefore] = useState(() => readDetails(station));
  const { id } = station;

  const save = async (details: ItemDetails) => {
    try {
      // Skipped when just the cover was changed. After a rename, the description is not sent
      // along.
      if (hasEdits(before, details)) await stationsApi.editStation(id, pickEdits(before, details));
      // Placed between the two requests, so that it records the texts even if the cover fails
      // afterwards.
      setBefore(details);
      await saveCover(cover, {
        upload: file => stationsApi.uploadStationCover(id, file),
        remove: () => stationsApi.deleteStationCover(id),
      });
    } catch (error) {
      logError('Failed to save a station:', error);
      showErrorToast(t('failedToUpdateStation'), 'station');
      // Keeps the dialog open with the typed texts and the chosen cover.
      return false;
    }
    showSuccessToast(t('stationUpdatedSuccessfully'), 'station');
    return true;
  };

  return (
    <EditDialog
      item={station}
      renderCover={isSaving => (
        <CoverField
          image={station.coverImage}
          hasCustomCover={station.hasCustomCover}
          change={cover}
          onChange={setCover}
          disabled={isSaving}
        />
      )}
      onSave={save}
      onClose={() => dispatch(editStationModalActions.setStation({ station: null }))}
    />
  );
}
