import { createCache } from '@ant-design/cssinjs';

/**
 * The component library writes the styles of a component when the first one is drawn, and drops them with the
 * last: every menu and tooltip would bring its own again. Counted as used once more than they are, they stay.
 */
export const lastingStyles = createCache();

const update = lastingStyles.opUpdate.bind(lastingStyles);
lastingStyles.opUpdate = (path, change) => update(path, before => change(before ?? [1, undefined]));
