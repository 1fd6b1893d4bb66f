import { Form } from 'antd';
import type { Dispatch, SetStateAction } from 'react';
import { useTranslation } from 'react-i18next';
import { fetchGenresTypes, fetchMoodsTypes } from '../../../core/enums/enumsOperations';
import type { Genre, Mood } from '../../../core/enums/enumTypes';
import { hasFailed } from '../../../core/followLoad';
import { useAppDispatch, useAppSelector } from '../../../core/hooks';
import { MusicGenresGrid } from '../../../kit/base/fields/MusicGenresGrid';
import { toggled } from '../../../kit/base/lists/toggled';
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
  const dispatch = useAppDispatch();
  const lockReason = isInstrumental ? t('INSTRUMENTAL_ONLY_FORM_TOOLTIP') : undefined;
  const toggleGenre = (id: string) => setSelectedGenres(genres => toggled(genres, id));
  return (
    <>
      <FieldHeader
        label={t('Languages')}
        subtitle={t('LANGUAGES_FORM_SUBTITLE')}
        help={lockReason ?? t('LANGUAGES_FORM_TOOLTIP')}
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
            options={STATION_LANGUAGES.map(value => ({ value, label: t(value), tooltip: lockReason }))}
          />
        </Form.Item>
      </FieldHeader>
      <FieldHeader
        label={t('MOODS', { ns: 'browse' })}
        subtitle={t('MOODS_SELECTION_HINT')}
        help={t('MOODS_FORM_TOOLTIP')}
      >
        <ListLoadError list="moods" onRetry={() => void dispatch(fetchMoodsTypes())} />
        <Form.Item
          className="mood-field"
          name="moods"
          rules={[{ required: true, type: 'array', message: t('Select at least a mood') }]}
        >
          <MoodChips moods={moods} aria-label={t('MOODS', { ns: 'browse' })} />
        </Form.Item>
      </FieldHeader>
      <FieldHeader label={t('Genres')}>
        <ListLoadError list="genres" onRetry={() => void dispatch(fetchGenresTypes())} />
        <MusicGenresGrid
          genres={[...availableGenres]}
          selectedGenres={selectedGenres}
          onGenreToggle={toggleGenre}
        />
      </FieldHeader>
    </>
  );
}

type ListLoadErrorProps = { list: 'moods' | 'genres'; onRetry: () => void };

/** Where there is nothing to choose from, since the service did not say what there is. */
function ListLoadError({ list, onRetry }: ListLoadErrorProps) {
  const isMissing = useAppSelector(({ enums }) => enums[list].length === 0 && hasFailed(enums.loads, list));
  return isMissing && <LoadError onRetry={onRetry} />;
}
