import type { SubBusinessType } from '../enums/enumTypes';
import type { PremadeStation } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';

export type SubBusinessTypeGroup = {
  subBusinessType: string;
  stations: PremadeStation[];
  loading: boolean;
};

export type BusinessTypeGroup = {
  businessType: string;
  stations: PremadeStation[];
  loading: boolean;
  expanded: boolean;
  loadingSubBusinessTypes?: boolean;
  subBusinessTypes?: SubBusinessType[];
  subBusinessTypeGroups?: Record<string, SubBusinessTypeGroup>;
};

export type PremadeStationsState = {
  groups: Record<string, BusinessTypeGroup>;
  loading: boolean;
  loads: Loads<'groups'>;
};
