/*
 * Renders the fields for languages, moods and genres inside the station's form. Languages and
 * moods are form items, so antd holds and validates their values. Genres are kept outside the
 * form, in state that the parent owns and passes down, and have no validation rule here.
 */
import { Form } from 'antd';
import type { Dispatch, SetStateAction } from 'react';
import { useTranslation } from 'react-i18next';
import type { Genre, Mood } from '../../../core/enums/enumTypes';
import { MusicGenresGrid } from '../../../kit/fields/MusicGenresGrid';
import { toggled } from '../../../kit/lists/toggled';
import { ListLoadError } from '../../../browse/ListLoadError';
import { ChipGroup } from './ChipGroup';
import { FieldHeader } from './FieldHeader';
import { MoodChips } from './MoodChips';
import { STATION_LANGUAGES, type StationForm } from './stationForm';

type ContentPreferencesSectionProps = {
  /**
   * Locks the languages and lifts their required rule, since the user couldn't correct a field
   * that is disabled.
   */
  isInstrumental: boolean;
  /** The saved values: a list that is empty here is optional in the form. */
  stored: StationForm;
  /**
   * May be empty at first, as the form can open before the moods have loaded.
   */
  moods: readonly Mood[];
  /** Can contain genres that are not available any more: they are kept. */
  selectedGenres: string[];
  setSelectedGenres: Dispatch<SetStateAction<string[]>>;
  availableGenres: readonly Genre[];
};

export function ContentPreferencesSection({
  isInstrumental,
  stored,
  moods,
  selectedGenres,
  setSelectedGenres,
  availableGenres,
}: ContentPreferencesSectionProps) {
  const { t } = useTranslation(['station', 'browse']);
  // Replaces the usual help text of the languages and also appears on each chip, so the reason for
  // the lock is found in both places.
  const lockReason = isInstrumental ? t('INSTRUMENTAL_ONLY_FORM_TOOLTIP') : undefined;
  // Works from the latest list rather than the rendered one, so two quick clicks both count.
  const toggleGenre = (id: string) => setSelectedGenres(genres => toggled(genres, id));
  // A required rule depends on the saved list, not on the current one. A station saved with two
  // languages must keep at least one, while a station saved with none can be saved that way again.
  return (
    <>
      <FieldHeader
        label={t('Languages')}
        subtitle={t('LANGUAGES_FORM_SUBTITLE')}
        help={lockReason ?? t('LANGUAGES_FORM_TOOLTIP')}
      >
        <Form.Item
          name="languages"
          rules={[
            {
              required: stored.languages.length > 0 && !isInstrumental,
              type: 'array',
              message: t('Select at least a language'),
            },
          ]}
        >
          <ChipGroup
            multiple
            disabled={isInstrumental}
            aria-label={t('Languages')}
            options={STATION_LANGUAGES.map(value => ({ value, label: t(value), tooltip: lockReason }))}
          />
        </Form.Item>
      </FieldHeader>
      <FieldHeader
        label={t('MOODS', { ns: 'browse' })}
        subtitle={t('MOODS_SELECTION_HINT')}
        help={t('MOODS_FORM_TOOLTIP')}
      >
        <ListLoadError list="moods" />
        <Form.Item
          className="mood-field"
          name="moods"
          rules={[{ required: stored.moods.length > 0, type: 'array', message: t('Select at least a mood') }]}
        >
          <MoodChips moods={moods} aria-label={t('MOODS', { ns: 'browse' })} />
        </Form.Item>
      </FieldHeader>
      <FieldHeader label={t('Genres')}>
        <ListLoadError list="genres" />
        <MusicGenresGrid
          genres={[...availableGenres]}
          selectedGenres={selectedGenres}
          onGenreToggle={toggleGenre}
        />
      </FieldHeader>
    </>
  );
}
