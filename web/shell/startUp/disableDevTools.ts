// Imported before React, which calls this hook when it loads.
type Hook = { inject?: unknown };

const hook = (window as { __REACT_DEVTOOLS_GLOBAL_HOOK__?: Hook } & Window).__REACT_DEVTOOLS_GLOBAL_HOOK__;

/** Disables React DevTools in production. */
if (import.meta.env.PROD && hook) hook.inject = () => {};
