import { createCache } from '@ant-design/cssinjs';

/**
 * Ant Design removes a component's styles when its last instance unmounts, and would insert them again for every
 * tooltip. Reference counts that start at 1 keep them.
 */
export const lastingStyles = createCache();

const update = lastingStyles.opUpdate.bind(lastingStyles);
lastingStyles.opUpdate = (path, change) => update(path, before => change(before ?? [1, undefined]));
