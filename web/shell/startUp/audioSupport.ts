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

/** Found out once, when it matters: the check itself starts the machine's sound system. */
export const isAudioSupported = () => (isSupported ??= canCreateContext());
