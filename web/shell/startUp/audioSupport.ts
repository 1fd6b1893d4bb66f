type AudioPage = { AudioContext?: typeof AudioContext; webkitAudioContext?: typeof AudioContext };

function canCreateContext(): boolean {
  const page: AudioPage = globalThis.window ?? {};
  const Context = page.AudioContext ?? page.webkitAudioContext;
  if (typeof Context !== 'function') return false;
  try {
    void new Context().close();
    return true;
  } catch (error) {
    console.error('AudioContext initialization failed:', error);
    return false;
  }
}

let isSupported: boolean | undefined;

/** Checks only once and only when needed, because the check starts the system's audio. */
export const isAudioSupported = () => (isSupported ??= canCreateContext());
