import { useEffect, useLayoutEffect, useState } from 'react';
import type { UnknownAction } from '@reduxjs/toolkit';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import type { RootState } from '../core/store/rootState';
import { showGeneralError } from '../core/toasts';
import { ErrorBoundary } from '../kit/pageParts/ErrorBoundary';
import { returnFocus } from '../kit/screen/keepFocus';
import { useComponentLoad } from './loadedPage';
import type { Load } from './modules';

export type ModalFlag = {
  isOpen: (state: RootState) => boolean;
  /** Missing if the dialog decides itself when it is open. */
  close?: () => UnknownAction;
};

type ModalHostProps = {
  flag: ModalFlag;
  load: Load;
  /** The dialog keeps its content while it is closed. */
  isLasting?: boolean;
};

export function ModalHost({ flag, load, isLasting = false }: ModalHostProps) {
  const dispatch = useAppDispatch();
  const isOpen = useAppSelector(flag.isOpen);
  const [wasOpened, setWasOpened] = useState(false);
  if (isOpen && !wasOpened) setWasOpened(true);

  // Closes the dialog, so that the next click loads it again.
  const closeAfterError = () => {
    if (!flag.close) return;
    showGeneralError();
    dispatch(flag.close());
    setWasOpened(false);
  };

  if (!isOpen && !(isLasting && wasOpened)) return null;
  return (
    <ErrorBoundary fallback={() => null} onError={closeAfterError} resetKey={isOpen}>
      <LoadedModal load={load} takesFocus={isOpen && Boolean(flag.close)} onFailure={closeAfterError} />
    </ErrorBoundary>
  );
}

type LoadedModalProps = { load: Load; takesFocus: boolean; onFailure: () => void };

function LoadedModal({ load, takesFocus, onFailure }: LoadedModalProps) {
  const { Arrived, failures } = useComponentLoad(load);
  useLayoutEffect(() => (takesFocus ? returnFocus() : undefined), [takesFocus]);
  useEffect(() => {
    if (failures > 0) onFailure();
    // oxlint-disable-next-line react/exhaustive-deps -- once for each failure
  }, [failures]);
  return Arrived && <Arrived />;
}
