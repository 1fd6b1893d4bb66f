import { memo } from 'react';
import { FRESH_MODALS, LASTING_MODALS } from './modalFlags';
import { ModalHost } from './ModalHost';
import { modals } from './pageModules';

/** Modals that hold nothing once they are closed. */
export const LayoutModals = memo(function LayoutModals() {
  return FRESH_MODALS.map(flag => <ModalHost key={flag.name} flag={flag} load={modals[flag.name]} />);
});

/** Modals that keep their content between openings. */
export const GlobalUserModals = memo(function GlobalUserModals() {
  return LASTING_MODALS.map(flag => (
    <ModalHost key={flag.name} flag={flag} load={modals[flag.name]} isLasting />
  ));
});
