import { Form } from 'antd';
import type { Dispatch, SetStateAction } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchMoodsTypes } from '../../../core/enums/enumsOperations';
import type { Genre, Mood } from '../../../core/enums/enumTypes';
import { hasFailed } from '../../../core/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/hooks';
import { MusicGenresGrid } from '../../../kit/base/fields/MusicGenresGrid';
import { LoadError } from '../../../kit/base/pageParts/EmptyState';
import { ChipGroup } from './ChipGroup';
import { FieldHeader } from './FieldHeader';
import { MoodChips } from './MoodChips';
import { STATION_LANGUAGES } from './stationForm';

type ContentPreferencesSectionProps = {
  isInstrumental: boolean;
  moods: readonly Mood[];
  /** May hold some that are not offered; they stay. */
  selectedGenres: string[];
  setSelectedGenres: Dispatch<SetStateAction<string[]>>;
  availableGenres: readonly Genre[];
};

/** What the station plays. */
export function ContentPreferencesSection({
  isInstrumental,
  moods,
  selectedGenres,
  setSelectedGenres,
  availableGenres,
}: ContentPreferencesSectionProps) {
  const { t } = useTranslation(['station', 'browse']);
  const toggleGenre = (id: string) =>
    setSelectedGenres(genres =>
      genres.includes(id) ? genres.filter(genre => genre !== id) : [...genres, id],
    );
  return (
    <>
      <FieldHeader
        label={t('Languages')}
        subtitle={t('LANGUAGES_FORM_SUBTITLE')}
        help={t(isInstrumental ? 'INSTRUMENTAL_ONLY_FORM_TOOLTIP' : 'LANGUAGES_FORM_TOOLTIP')}
      >
        <Form.Item
          name="languages"
          rules={
            isInstrumental
              ? []
              : [{ required: true, type: 'array', message: t('Select at least a language') }]
          }
        >
          <ChipGroup
            multiple
            disabled={isInstrumental}
            aria-label={t('Languages')}
            options={STATION_LANGUAGES.map(value => ({ value, label: t(value) }))}
          />
        </Form.Item>
      </FieldHeader>
      <FieldHeader
        label={t('MOODS', { ns: 'browse' })}
        subtitle={t('MOODS_SELECTION_HINT')}
        help={t('MOODS_FORM_TOOLTIP')}
      >
        <MoodsLoadError />
        <Form.Item
          className="mood-field"
          name="moods"
          rules={[{ required: true, type: 'array', message: t('Select at least a mood') }]}
        >
          <MoodChips moods={moods} aria-label={t('MOODS', { ns: 'browse' })} />
        </Form.Item>
      </FieldHeader>
      <FieldHeader label={t('Genres')}>
        <MusicGenresGrid
          genres={[...availableGenres]}
          selectedGenres={selectedGenres}
          onGenreToggle={toggleGenre}
        />
      </FieldHeader>
    </>
  );
}

/** Without moods to choose from, no station can be saved. */
function MoodsLoadError() {
  const dispatch = useAppDispatch();
  const isMissing = useAppSelector(
    ({ enums }) => enums.moods.length === 0 && hasFailed(enums.loads, 'moods'),
  );
  return isMissing && <LoadError onRetry={() => void dispatch(fetchMoodsTypes())} />;
}
