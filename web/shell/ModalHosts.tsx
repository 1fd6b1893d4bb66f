import { memo } from 'react';
import { FRESH_MODALS, LASTING_MODALS } from './modalFlags';
import { ModalHost } from './ModalHost';
import { modals } from './pageModules';

/** Dialogs that lose their content when they close. */
export const LayoutModals = memo(function LayoutModals() {
  return FRESH_MODALS.map(flag => <ModalHost key={flag.name} flag={flag} load={modals[flag.name]} />);
});

/** Dialogs that keep their content while they are closed. */
export const GlobalUserModals = memo(function GlobalUserModals() {
  return LASTING_MODALS.map(flag => (
    <ModalHost key={flag.name} flag={flag} load={modals[flag.name]} isLasting />
  ));
});
