/*
 * Runs the page that creates a location or edits one, depending on whether the URL has a
 * `locationId`. For an edit, the location is loaded and turned into form values, which serve both
 * as the start of the form and as the base for finding changes. A save dispatches `createLocation`
 * or sends the changed fields, then shows a toast, reloads the zones and opens the list. If it
 * fails, the form stays open with what was typed. Meanwhile the page keeps the list of locations
 * loaded.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useLocation, useNavigate, useParams } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { locationsApi } from '../../core/locations/locationsApi';
import { locationsActions } from '../../core/locations/locationsSlice';
import { logError } from '../../core/log';
import { locationsPath } from '../../core/pages/routes';
import { useLoad } from '../../core/requests/useLoad';
import { getErrorReason } from '../../core/service/apiError';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { fetchUserZones, reloadChangedZones } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { ItemLoadError } from '../../kit/pageParts/ItemLoadError';
import { PageHeader } from '../../kit/pageParts/PageHeader';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { useIsMounted } from '../../kit/screen/useIsMounted';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { LocationForm } from './LocationForm';
import { toLocationChanges, toLocationValues, type LocationValues } from './locationValues';
import { createLocation } from './saveLocation';

const loadValues = async (id: string) => toLocationValues(await locationsApi.getUserLocation(id));

/** Creates a location, or edits the one in the URL. */
export function LocationFormPage({ container }: PageProps) {
  const { t, tLabel, tLocationLabel } = useLabelPreferences();
  const { locationId } = useParams();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const words = useAppSelector(selectUser)?.labelPreferences;
  const page = useRef<HTMLElement>(null);
  const load = useLoad(locationId ?? null, loadValues);
  // Stays undefined for a new location. For an edit these are the values as loaded, and `save`
  // compares the typed ones with them.
  const opened = load.status === 'answered' ? load.answer : undefined;
  const [isSaving, setIsSaving] = useState(false);
  const isMounted = useIsMounted();
  useFreshLocations();

  // React Router gives the first entry of a session the key 'default'. Going back from there would
  // leave the app, so the list is opened instead.
  const isFirstPage = useLocation().key === 'default';
  const goBack = () => void (isFirstPage ? navigate(locationsPath(words)) : navigate(-1));
  const save = async (values: LocationValues) => {
    setIsSaving(true);
    try {
      if (!locationId) await dispatch(createLocation(values));
      else if (opened) {
        const changes = toLocationChanges(opened, values);
        // Without changes no request is sent, but the user still sees the success message and
        // returns to the list.
        if (Object.keys(changes).length > 0) await locationsApi.updateLocation(locationId, changes);
      }
      showSuccessToast(
        tLabel(locationId ? '{{location}} updated successfully' : '{{location}} created successfully'),
      );
      // Not awaited, so a slow reload doesn't hold up the navigation.
      void dispatch(reloadChangedZones()); // reloads the locations, too
      // The user may have opened another page during the save and must not be pulled away from it.
      if (isMounted.current) void navigate(locationsPath(words));
    } catch (error) {
      logError('Failed to save a location:', error);
      const failure = locationId
        ? t('Failed to update location')
        : tLocationLabel('Failed to create location');
      // A reason given by the service, such as 'This address is taken', is shown before the
      // general text.
      showErrorToast(getErrorReason(error) ?? failure);
    }
    // Comes after the navigation, because the form reports no unsaved work only while it is
    // loading. After a failure it makes the fields usable again.
    setIsSaving(false);
  };

  // Only a failed load replaces the page. A failed save keeps the form, so nothing has to be typed
  // again.
  if (load.status === 'failed') return <ItemLoadError isGone={load.isGone} onRetry={load.retry} />;
  return (
    <section ref={page}>
      <PageHeader
        container={container}
        sectionContainer={page}
        title={tLocationLabel(locationId ? 'Edit location' : 'New location')}
        onBack={goBack}
      />
      {locationId && load.status === 'waiting' ? (
        <FormSkeleton />
      ) : (
        <LocationForm
          key={locationId}
          initialValues={opened}
          hideEmailAndPassword={Boolean(locationId)}
          isLoading={isSaving}
          onFinish={values => void save(values)}
          handleCancel={goBack}
        />
      )}
    </section>
  );
}

/** Loads the locations: `createLocation` needs their number. Resets their filters when the user leaves the page. */
function useFreshLocations() {
  const dispatch = useAppDispatch();
  const currentZoneId = useAppSelector(state => selectCurrentZone(state)?.id);
  // Joined into one string, because a new array with the same ids would start the effect below
  // again.
  const zoneIds = useAppSelector(({ auth }) => auth.user?.zones?.join());
  useEffect(() => {
    void dispatch(fetchUserZones());
  }, [dispatch, currentZoneId, zoneIds]);

  // A layout effect, because it has to run before the list reads the filters from its URL.
  useLayoutEffect(() => () => void dispatch(locationsActions.clear()), [dispatch]);
}

const FormSkeleton = () => (
  <div className="location-form" aria-busy>
    {[1, 2, 3, 4].map(key => (
      <Skeleton key={key} width="100%" height={32} radius={8} style={{ margin: '24px 0 34px' }} />
    ))}
  </div>
);
