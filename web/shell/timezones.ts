import { registerPointLookup } from '../core/schedules/timezones';
import { loadModule } from '../texts/loadModule';
import type { Load } from './modules';

let map: Promise<void> | undefined;

/** The map of the world's time zones. Without it the country decides. */
const loadMap = () =>
  (map ??= loadModule(() => import('@photostructure/tz-lookup')).then(
    ({ default: lookUp }) => registerPointLookup(lookUp),
    () => {
      map = undefined;
    },
  ));

/** For pages that plan by a place's clock. */
export const withTimezones =
  <Props>(load: Load<Props>): Load<Props> =>
  async () => {
    const [component] = await Promise.all([load(), loadMap()]);
    return component;
  };
