/*
 * Edits a station and saves the changed fields, then the cover, in two separate steps. The values
 * live in three places: the antd form, `selectedGenres` and `cover`. `readForm` joins the first
 * two and sets them against the last saved values, both to warn about unsaved work and to send
 * only what has changed. An AI suggestion only fills the form, so it reaches the service through
 * the same save as manual edits.
 */
import { Button, Form, Input } from 'antd';
import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { selectUser } from '../../../core/auth/authSelectors';
import { requirePermission, useHasPermission } from '../../../core/auth/permissions';
import type { Genre, Mood } from '../../../core/enums/enumTypes';
import { selectMyPlaylists } from '../../../core/library/librarySelectors';
import { logError } from '../../../core/log';
import { pathTo, ROUTES } from '../../../core/pages/routes';
import { useUnsavedWork } from '../../../core/pages/unsavedWork';
import { hasEdits, pickEdits } from '../../../core/requests/edits';
import { stationsApi } from '../../../core/stations/stationsApi';
import type { Station, StationFields } from '../../../core/stations/stationTypes';
import { useAppDispatch, useAppSelector } from '../../../core/store/hooks';
import { sendAiStationReviewInvite } from '../../../core/users/reviewInvites';
import { toggled } from '../../../kit/lists/toggled';
import { useIsMounted } from '../../../kit/screen/useIsMounted';
import { reloadQueueOf } from '../../../playback/queue/refillQueue';
import { CoverField, saveCover, type CoverChange } from '../../editing/CoverField';
import { showErrorToast, showSuccessToast } from '../../../core/toasts';
import { AiSuggestion } from './AiSuggestion';
import { AssociatedPlaylistSelect } from './AssociatedPlaylistSelect';
import { ContentPreferencesSection } from './ContentPreferencesSection';
import { FieldHeader } from './FieldHeader';
import { FormSection } from './FormSection';
import { fillStationForm, readSuggestion, toStationFields, type StationForm } from './stationForm';
import { TargetAudienceSection } from './TargetAudienceSection';
import './EditStationContent.css';

type EditStationContentProps = {
  /** Initial values of the form. Later changes must not replace what the user has typed. */
  station: Station;
  genres: readonly Genre[];
  moods: readonly Mood[];
};

type SectionName = 'basics' | 'audience' | 'content' | 'playlist';

export function EditStationContent({ station, genres, moods }: EditStationContentProps) {
  const { id } = station;
  const { t } = useTranslation(['station', 'playlist', 'account', 'errors']);
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const isMounted = useIsMounted();
  const [form] = Form.useForm<StationForm>();
  // Genres are not a form field, so resetting or filling the form doesn't touch them. Every reader
  // of the form has to add them, as `readForm` does.
  const [selectedGenres, setSelectedGenres] = useState(station.genres);
  // Null means that the cover is unchanged. It isn't reset after a save, because the page is left
  // then.
  const [cover, setCover] = useState<CoverChange>(null);
  const [isSaving, setIsSaving] = useState(false);
  const [folded, setFolded] = useState<readonly SectionName[]>([]);
  // A ref, as nothing on the page depends on it. It stays set after a failed save, so the
  // invitation still follows once a retry succeeds.
  const isSuggested = useRef(false);
  /** The saved values: if only the cover fails, the next save must not send the other fields again. */
  const saved = useRef<Partial<StationFields>>(null);
  // Without playlists the section is not rendered, but the form still holds its initial `playlist`
  // value, and `readForm` picks it up. Saving therefore doesn't clear it.
  const hasPlaylists = useAppSelector(state => selectMyPlaylists(state).length > 0);
  const user = useAppSelector(selectUser);
  const canSuggest = useCanSuggest();
  // Recomputed on each render, so the comparison in `readForm` takes in moods that load later. The
  // form itself uses its initial values only once.
  const stored = fillStationForm(station, moods);

  const readForm = () => ({
    before: saved.current ?? toStationFields(stored, station.genres, moods),
    // `true` includes fields that aren't rendered.
    edited: toStationFields(form.getFieldsValue(true), selectedGenres, moods),
  });
  // `save` navigates away while `isSaving` is still true and `cover` still holds its change.
  // Without the check of `isSaving`, a cover that was just saved would count as unsaved work.
  useUnsavedWork(() => {
    const { before, edited } = readForm();
    return !isSaving && (cover !== null || hasEdits(before, edited));
  });

  useEffect(() => {
    // Moods that the user has already changed are left alone. Otherwise the saved ones are filled
    // in, since a form that opened with an empty list of moods couldn't match them.
    if (moods.length === 0 || form.isFieldTouched('moods')) return;
    form.setFieldValue('moods', fillStationForm(station, moods).moods);
    // oxlint-disable-next-line react/exhaustive-deps -- only when moods load after the form has opened
  }, [moods]);

  const suggest = (fields: Partial<StationFields>) => {
    // Here `id` is that of a genre and hides the station's `id`.
    const offered = genres.map(({ id }) => id);
    const suggestion = readSuggestion(fields, moods, offered);
    // Fields that the suggestion leaves out keep their present values, and so do the genres below.
    form.setFieldsValue(suggestion.form);
    if (suggestion.genres) setSelectedGenres(suggestion.genres);
    isSuggested.current = true;
  };

  const save = async () => {
    setIsSaving(true);
    // Read once before the first request, so what is sent and what is remembered as saved are the
    // same values.
    const { before, edited } = readForm();
    try {
      if (hasEdits(before, edited)) {
        await stationsApi.editStation(id, pickEdits(before, edited));
        // If this station is playing, the next track follows the new settings.
        dispatch(reloadQueueOf(id));
      }
      // Must come before the cover, because an error there skips the rest. Example: the name
      // changes from A to B and the upload fails. The next save compares B with B, sends no fields
      // and only retries the cover.
      saved.current = edited;
      await saveCover(cover, {
        upload: file => stationsApi.uploadStationCover(id, file),
        remove: () => stationsApi.deleteStationCover(id),
      });
      showSuccessToast(t('stationUpdatedSuccessfully', { ns: 'errors' }));
      // Not awaited: the invitation must not delay leaving the page.
      if (isSuggested.current) void sendAiStationReviewInvite(user);
      isSuggested.current = false;
      // If the user has left during the save, they stay where they went.
      if (isMounted.current) void navigate(pathTo(ROUTES.STATION, id));
    } catch (error) {
      logError('Failed to save a station:', error);
      showErrorToast(t('failedToUpdateStation', { ns: 'errors' }));
    }
    // Reached after success and failure alike, since the `catch` doesn't rethrow. After a failure
    // this unlocks the form for another try.
    setIsSaving(false);
  };

  // Builds the folding props of one section. Sections not listed in `folded` are open, so all of
  // them start open.
  const section = (name: SectionName) => ({
    isFolded: folded.includes(name),
    onToggle: () => setFolded(toggled(folded, name)),
  });

  // A submit passes antd's validation first, then the permission check, and only then reaches
  // `save`.
  return (
    <Form
      form={form}
      name="station"
      className="edit-station"
      layout="vertical"
      requiredMark={false}
      disabled={isSaving}
      initialValues={stored}
      // The form can't scroll to an invalid field in a collapsed section.
      onFinishFailed={() => flushSync(() => setFolded([]))}
      onFinish={() => requirePermission('station:edit', () => void save())}
    >
      <FormSection {...section('basics')} title={t('Basic Information')} className="edit-station-basics">
        {canSuggest && <AiSuggestion onSuggest={suggest} />}
        <CoverField
          image={station.coverImage}
          hasCustomCover={station.hasCustomCover}
          change={cover}
          onChange={setCover}
          disabled={isSaving}
        />
        <Form.Item
          name="name"
          label={t('title', { ns: 'playlist' })}
          className="has-silent-error"
          rules={[{ required: true, whitespace: true, message: '' }]}
        >
          <Input placeholder={t('Add a title', { ns: 'playlist' })} />
        </Form.Item>
        <Form.Item name="description" label={t('description', { ns: 'playlist' })}>
          <Input.TextArea
            placeholder={t('Add an optional description', { ns: 'playlist' })}
            autoSize={{ minRows: 4 }}
          />
        </Form.Item>
      </FormSection>
      {/* The form's own `disabled` has no effect on chips and genre images. */}
      <fieldset disabled={isSaving} className="edit-station-preferences">
        <FormSection {...section('audience')} title={t('Target Audience')}>
          <TargetAudienceSection stored={stored} />
        </FormSection>
        <FormSection {...section('content')} title={t('Content Preferences')}>
          <ContentPreferencesSection
            isInstrumental={station.instrumentalOnly}
            stored={stored}
            moods={moods}
            selectedGenres={selectedGenres}
            setSelectedGenres={setSelectedGenres}
            availableGenres={genres}
          />
        </FormSection>
        {hasPlaylists && (
          <FormSection {...section('playlist')} title={t('Associated Playlist')}>
            <FieldHeader label={t('Associated Playlist')} help={t('ASSOCIATED_PLAYLIST_FORM_TOOLTIP')}>
              <Form.Item name="playlist">
                <AssociatedPlaylistSelect aria-label={t('Associated Playlist')} />
              </Form.Item>
            </FieldHeader>
          </FormSection>
        )}
        <Button
          className="edit-station-save"
          type="primary"
          size="large"
          htmlType="submit"
          loading={isSaving}
          disabled={isSaving}
        >
          {t('Save', { ns: 'account' })}
        </Button>
      </fieldset>
    </Form>
  );
}

/** Suggestions are only offered for a station that was just created. */
function useCanSuggest() {
  const { state }: { state: unknown } = useLocation();
  // Requires exactly `true`: an entry with any other value, or a page opened without state, counts
  // as not new.
  const isNew = typeof state === 'object' && state !== null && Reflect.get(state, 'showAiCreate') === true;
  // The permission hook has to stay on the left. Behind `isNew &&` it would be skipped on some
  // renders, which breaks React's rule that hooks run in the same order each time.
  return useHasPermission('ai:station-suggest') && isNew;
}
