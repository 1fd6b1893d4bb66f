import { message } from 'antd';
import { useEffect } from 'react';
import { DISPLAY_SECONDS, setToastHolder } from '../core/toasts';
import { popupContainer } from '../kit/menus/popupContainer';
import { useWindowSize } from '../kit/screen/useWindowSize';

/** Renders all messages: near the bottom of the window, on phones at the top. Used only once, in the root component. */
export function Toasts() {
  const [api, toasts] = message.useMessage({
    top: Math.max(useWindowSize().height - 120, 80),
    duration: DISPLAY_SECONDS,
    getContainer: () => popupContainer(document.body),
  });
  useEffect(() => {
    setToastHolder(api);
    return () => setToastHolder(null);
  }, [api]);
  return toasts;
}
