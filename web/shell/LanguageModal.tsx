import { Modal } from 'antd';
import { languageActions } from '../core/auth/languageSlice';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { LANGUAGE_OPTIONS } from '../texts/languages';
import { rememberLanguageChoice } from './language';
import './LanguageModal.css';

export function LanguageModal() {
  const dispatch = useAppDispatch();
  const { language, isModalOpen } = useAppSelector(state => state.language);
  const close = () => dispatch(languageActions.closeLanguageModal());
  const choose = (chosen: string) => {
    rememberLanguageChoice();
    void dispatch(languageActions.changeAppLanguage(chosen));
    close();
  };

  return (
    <Modal
      open={isModalOpen}
      onCancel={close}
      // In English, because the user may not understand the current language.
      title={
        <h2 className="language-modal-title" lang="en">
          Choose a language
        </h2>
      }
      className="language-modal"
      wrapClassName="language-modal-wrap"
      width={620}
      footer={null}
      centered
      destroyOnHidden
      transitionName=""
      maskTransitionName=""
      mask={{ blur: false }}
    >
      <div className="language-grid">
        {LANGUAGE_OPTIONS.map(({ value, label, englishLabel }) => (
          <button
            key={value}
            type="button"
            lang={value}
            className={value === language ? 'selected' : undefined}
            aria-pressed={value === language}
            onClick={() => choose(value)}
          >
            <span className="title">{label}</span>
            <span className="subtitle" lang="en">
              {englishLabel}
            </span>
          </button>
        ))}
      </div>
    </Modal>
  );
}
