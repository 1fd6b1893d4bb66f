/*
 * Presents one kind of item: its name and description, the buttons to create it, its features and
 * a preview picture. It keeps no state and draws what the entry passed in describes, so a change
 * of selection simply renders it again with other data.
 */
import { useTranslation } from 'react-i18next';
import { assetUrl } from '../../core/config';
import { RichText } from '../../texts/RichText';
import { AiBadge } from './AiBadge';
import { CreateActions } from './CreateActions';
import type { CreateKindInfo } from './createKinds';
import './KindDetails.css';

type KindDetailsProps = {
  shown: CreateKindInfo;
  /**
   * Adds the AI badge, but just for stations, and is also passed on to the buttons.
   */
  hasAi: boolean;
};

/** Describes stations, playlists or schedules, with the buttons to create one. */
export function KindDetails({ shown, hasAi }: KindDetailsProps) {
  // The first namespace is the default, so keys without `ns` are looked up in `creation`.
  const { t } = useTranslation(['creation', 'home']);
  // The two identifiers differ: for stations, `kind` is `station` and gives
  // `images/station-preview.png`, while `type` is `stations` and decides on the badge.
  const { kind, type, label, Icon, description, features } = shown;
  // Labels are keys of the `home` namespace and would not be found in the default one.
  const name = t(label, { ns: 'home' });
  return (
    <div className="kind-details">
      <p className="create-label">{t('Configure the option you picked')}</p>
      <section className="create-box">
        <header className="kind-details-head">
          <span className="kind-details-icon">
            <Icon size={26} />
          </span>
          <div>
            <h2>
              {name}
              {type === 'stations' && hasAi && <AiBadge text={t('AI Assistance')} />}
            </h2>
            <p>{t(description)}</p>
          </div>
        </header>
        <CreateActions {...shown} hasAi={hasAi} />
      </section>
      <div className="kind-details-pair">
        <section className="create-box">
          <h3>{t('Why businesses love it')}</h3>
          <p>{t('Key capabilities tailored to your selection')}</p>
          <ul>
            {features.map(({ text, Icon: FeatureIcon }) => (
              <li key={text}>
                <FeatureIcon size={20} />
                <span>
                  <RichText ns="creation" textKey={text} tags={{ b: <b /> }} />
                </span>
              </li>
            ))}
          </ul>
        </section>
        <section className="create-box">
          <h3>{t('Live preview')}</h3>
          <p>{t('See how it comes together for your location')}</p>
          <img src={assetUrl(`images/${kind}-preview.png`)} alt={`${name} ${t('Live preview')}`} />
          <p>{name}</p>
        </section>
      </div>
    </div>
  );
}
