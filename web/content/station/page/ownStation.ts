import { useAppSelector } from '../../../core/store/hooks';

/** The whole library counts: the current zone may not be allowed to play what the user has. */
export const useIsOwnStation = (stationId: string) =>
  useAppSelector(({ yourLibrary }) => yourLibrary.myStations.some(({ id }) => id === stationId));
