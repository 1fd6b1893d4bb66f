/** Lighthouse audits must not be redirected to the mobile app. */
export const isLighthouse = () => /(Chrome-)?Lighthouse/.test(globalThis.navigator?.userAgent ?? '');
