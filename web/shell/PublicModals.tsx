import { memo, useEffect } from 'react';
import { languageActions } from '../core/auth/languageSlice';
import { scheduleWhenIdle } from '../core/scheduleWhenIdle';
import { ModalHost, type ModalFlag } from './ModalHost';
import { fetchPart, lazy, type Load } from './modules';

const languageModal: Load = lazy(() => import('./LanguageModal'), 'LanguageModal');
const LANGUAGE: ModalFlag = {
  isOpen: state => state.language.isModalOpen,
  close: () => languageActions.closeLanguageModal(),
};

/** Dialogs that signed-out users can open, too. Preloaded, so that they also open offline. */
export const PublicModals = memo(function PublicModals() {
  useEffect(() => scheduleWhenIdle(() => void fetchPart(languageModal).catch(() => {})), []);
  return <ModalHost flag={LANGUAGE} load={languageModal} isLasting />;
});
