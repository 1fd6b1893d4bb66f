import { useTranslation } from 'react-i18next';
import { AiSparkleIcon } from '../../kit/icons/AiSparkleIcon';
import { CheckCircleIcon } from '../../kit/icons/actionIcons';
import { MusicIcon } from '../../kit/icons/mediaIcons';
import { CalendarIcon } from '../../kit/icons/signIcons';
import './LoginHero.css';

/** `key` is the translation key of a title. The key of the text below it ends in "Hint". */
const LOGIN_FEATURES = [
  { key: 'featureProfessional', FeatureIcon: CheckCircleIcon },
  { key: 'featureUnlimited', FeatureIcon: MusicIcon },
  { key: 'featurePlaylists', FeatureIcon: AiSparkleIcon },
  { key: 'featureDiscovery', FeatureIcon: CalendarIcon },
  { key: 'featureSupport', FeatureIcon: AiSparkleIcon },
];

/** The features for new customers, beside the sign-up form. */
export function LoginHero() {
  const { t } = useTranslation('login');
  return (
    <div className="login-hero">
      <p className="login-hero-eyebrow">{t('eyebrow')}</p>
      <h1 className="login-hero-title">
        {t('title')} <span>{t('titleAccent')}</span>
      </h1>
      <p>{t('description')}</p>
      <ul className="login-hero-features">
        {LOGIN_FEATURES.map(({ key, FeatureIcon }) => (
          <li key={key}>
            <FeatureIcon size={24} />
            <div>
              <strong>{t(key)}</strong>
              <span>{t(`${key}Hint`)}</span>
            </div>
          </li>
        ))}
      </ul>
    </div>
  );
}
