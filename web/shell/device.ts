/** Page audits are no visitors. */
export const isLighthouse = () => /(Chrome-)?Lighthouse/.test(globalThis.navigator?.userAgent ?? '');
