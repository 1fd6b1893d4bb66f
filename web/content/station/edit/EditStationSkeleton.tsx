/*
 * Stands in for the station form while its data loads. It uses the same `FormSection` component,
 * stylesheet and class names as the form, so the layout moves little when the real fields appear.
 * A change to the form's sections has to be repeated here by hand.
 */
import { useTranslation } from 'react-i18next';
import { Skeleton } from '../../../kit/waiting/Skeleton';
import { FormSection } from './FormSection';
import './EditStationContent.css';

/**
 * Sections can't be collapsed during loading: `isFolded` is fixed to false, and a toggle changes
 * nothing. `FormSection` still gets a handler, as in the form.
 */
const doNothing = () => {};

/** Placeholder with the headings and the size of the form. */
export function EditStationSkeleton() {
  const { t } = useTranslation('station');
  // One object serves all four sections, since none has a state of its own.
  const section = { isFolded: false, onToggle: doNothing };
  return (
    <div className="edit-station" aria-busy>
      <FormSection {...section} title={t('Basic Information')} className="edit-station-basics">
        <Skeleton className="edit-station-cover-skeleton" />
        <Skeleton height={32} />
        <Skeleton height={88} />
      </FormSection>
      <div className="edit-station-preferences">
        <FormSection {...section} title={t('Target Audience')}>
          <div className="target-audience">
            <Skeleton height={70} />
            <Skeleton height={70} />
            <Skeleton height={70} className="is-wide" />
          </div>
        </FormSection>
        <FormSection {...section} title={t('Content Preferences')}>
          <Skeleton height={70} />
          <Skeleton height={92} />
          <div className="music-genres-grid">
            {Array.from({ length: 12 }, (_, at) => (
              <Skeleton key={at} className="edit-station-genre-skeleton" />
            ))}
          </div>
        </FormSection>
        <FormSection {...section} title={t('Associated Playlist')}>
          <Skeleton height={56} />
        </FormSection>
        <Skeleton width={90} height={38} radius={19} className="edit-station-save" />
      </div>
    </div>
  );
}
