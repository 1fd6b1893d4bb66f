/** Full-screen players cover the rest of the page, so their menus and tooltips are rendered inside them. */
export function popupContainer(element: Element): HTMLElement {
  const player = element.closest<HTMLElement>('.fullscreen-enabled, .mobile-fullscreen-player');
  const { fullscreenElement } = document;
  return fullscreenElement instanceof HTMLElement ? fullscreenElement : (player ?? document.body);
}
