/** Full-screen players cover the rest of the page, so menus and tooltips of theirs open inside them. */
export function popupContainer(element: Element): HTMLElement {
  const player = element.closest<HTMLElement>('.fullscreen-enabled, .mobile-fullscreen-player');
  const { fullscreenElement } = document;
  return fullscreenElement instanceof HTMLElement ? fullscreenElement : (player ?? document.body);
}
