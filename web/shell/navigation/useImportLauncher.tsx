import { useState } from 'react';
import { loadedPlace } from '../loadedPage';

const ImportLauncher = loadedPlace('importLauncher');

/** The launcher is drawn, and its module fetched, from the press until its dialog is open. */
export function useImportLauncher() {
  const [isAskedFor, setIsAskedFor] = useState(false);
  return {
    startImport: () => setIsAskedFor(true),
    launcher: isAskedFor && <ImportLauncher source="spotify" onOpened={() => setIsAskedFor(false)} />,
  };
}
