import { useAppSelector } from '../../../core/store/hooks';

/** Whether the station is in the user's library, even if the current zone may not play it. */
export const useIsOwnStation = (stationId: string) =>
  useAppSelector(({ yourLibrary }) => yourLibrary.myStations.some(({ id }) => id === stationId));
