// Imported before the user-interface library, which reports to this hook as it loads.
type Hook = { inject?: unknown };

const hook = (window as { __REACT_DEVTOOLS_GLOBAL_HOOK__?: Hook } & Window).__REACT_DEVTOOLS_GLOBAL_HOOK__;

/** Extensions of the browser can't look into the page; developers' builds leave them to it. */
if (import.meta.env.PROD && hook) hook.inject = () => {};
