import { memo, useEffect, useLayoutEffect, useState } from 'react';
import { useAppDispatch, useAppSelector } from '../core/hooks';
import { showGeneralError } from '../core/toasts';
import { ErrorBoundary } from '../kit/base/pageParts/ErrorBoundary';
import { returnFocus } from '../kit/base/screen/returnFocus';
import { useArrival } from './loadedPage';
import { FRESH_MODALS, LASTING_MODALS, PUBLIC_MODALS, type ModalFlag } from './modalFlags';
import { fetchPart, modals, type Load } from './modules';
import { scheduleWhenIdle } from '../core/scheduleWhenIdle';

/** Modals of every page. They are fetched before anybody asks: they open without a network too. */
export const PublicModals = memo(function PublicModals() {
  useEffect(() => {
    for (const { name } of PUBLIC_MODALS)
      scheduleWhenIdle(() => void fetchPart<object>(modals[name]).catch(() => {}));
  }, []);
  return <Hosts flags={PUBLIC_MODALS} isLasting />;
});

/** Modals that hold nothing once they are closed. */
export const LayoutModals = memo(function LayoutModals() {
  return <Hosts flags={FRESH_MODALS} />;
});

/** Modals that keep their content between openings. */
export const GlobalUserModals = memo(function GlobalUserModals() {
  return <Hosts flags={LASTING_MODALS} isLasting />;
});

const Hosts = ({ flags, isLasting = false }: { flags: ModalFlag[]; isLasting?: boolean }) =>
  flags.map(flag => <ModalHost key={flag.name} flag={flag} load={modals[flag.name]} isLasting={isLasting} />);

type ModalHostProps = { flag: ModalFlag; load: Load; isLasting: boolean };

function ModalHost({ flag, load, isLasting }: ModalHostProps) {
  const dispatch = useAppDispatch();
  const isOpen = useAppSelector(flag.isOpen);
  const [wasOpened, setWasOpened] = useState(false);
  if (isOpen && !wasOpened) setWasOpened(true);

  // The next press tries again.
  const giveUp = () => {
    if (!flag.close) return;
    showGeneralError();
    dispatch(flag.close());
    setWasOpened(false);
  };

  if (!isOpen && !(isLasting && wasOpened)) return null;
  return (
    <ErrorBoundary fallback={() => null} onError={giveUp} resetKey={isOpen}>
      <LoadedModal load={load} isOpen={isOpen} onFailure={giveUp} />
    </ErrorBoundary>
  );
}

type LoadedModalProps = { load: Load; isOpen: boolean; onFailure: () => void };

function LoadedModal({ load, isOpen, onFailure }: LoadedModalProps) {
  const { Arrived, failures } = useArrival(load);
  useLayoutEffect(() => (isOpen ? returnFocus() : undefined), [isOpen]);
  useEffect(() => {
    if (failures > 0) onFailure();
    // oxlint-disable-next-line react/exhaustive-deps -- once for each failure
  }, [failures]);
  return Arrived && <Arrived />;
}
