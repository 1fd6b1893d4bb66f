import type { ViewMode } from '../listTypes';
import { readStoredChoice, writeStoredChoice } from '../store/stored';

const KEY = 'orvalia:station-view';
const VIEWS: readonly ViewMode[] = ['LIST', 'COMPACT', 'GRID'];

export const readStationView = () => readStoredChoice(KEY, VIEWS) ?? 'GRID';
export const saveStationView = (view: ViewMode) => writeStoredChoice(KEY, view);
