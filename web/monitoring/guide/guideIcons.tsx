/*
 * Defines the line icons of the guide as inline SVG on a 24 by 24 grid. `GuideIcon` sets the
 * shared stroke style and is hidden from screen readers, so the text beside an icon has to carry
 * the meaning. Props are spread last in both components, which lets callers override defaults such
 * as the stroke width.
 */
import type { ReactElement, SVGProps } from 'react';

/** Icon with the size and colour of the text around it. */
export const GuideIcon = (props: SVGProps<SVGSVGElement>) => (
  <svg
    viewBox="0 0 24 24"
    width="1em"
    height="1em"
    fill="none"
    stroke="currentColor"
    strokeWidth={1.75}
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden
    {...props}
  />
);

/** Marks completed steps. */
export const CheckMarkIcon = (props: SVGProps<SVGSVGElement>) => (
  <GuideIcon strokeWidth={2.25} {...props}>
    <path d="m5 12.5 4.5 4.5L19 7.5" />
  </GuideIcon>
);

/**
 * Puts a single path into a `GuideIcon`. `more` is drawn after it, and so on top; `play` uses this
 * for a filled triangle inside the outlined circle, replacing the inherited fill and stroke.
 */
const draw = (path: string, more?: ReactElement) => (
  <GuideIcon>
    <path d={path} />
    {more}
  </GuideIcon>
);

/**
 * Finished elements, not components: they are created once when the module loads and can be placed
 * directly in JSX, but take no props. Their size and colour follow the surrounding text through
 * `1em` and `currentColor`.
 */
export const guideIcons = {
  person: draw('M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8ZM4.5 20c.9-3.4 3.7-5 7.5-5s6.6 1.6 7.5 5'),
  play: draw(
    'M12 21a9 9 0 1 0 0-18 9 9 0 0 0 0 18Z',
    <path d="M10 8.5v7l5.5-3.5z" fill="currentColor" stroke="none" />,
  ),
  star: draw('m12 3.5 2.6 5.4 5.9.8-4.3 4.1 1.1 5.9-5.3-2.9-5.3 2.9 1.1-5.9L3.5 9.7l5.9-.8z'),
  sparkle: draw(
    'M10 4c.8 4.2 2.3 5.7 6.5 6.5-4.2.8-5.7 2.3-6.5 6.5-.8-4.2-2.3-5.7-6.5-6.5C7.7 9.7 9.2 8.2 10 4ZM18 15c.4 1.9 1.1 2.6 3 3-1.9.4-2.6 1.1-3 3-.4-1.9-1.1-2.6-3-3 1.9-.4 2.6-1.1 3-3Z',
  ),
  import: draw('M12 3.5v9m0 0 3.5-3.5M12 12.5 8.5 9M4 16.5h16M4 20.5h16'),
  playlist: draw('M4 6h12M4 11h12M4 16h6M14 18a2 2 0 1 0 4 0 2 2 0 1 0-4 0ZM18 18v-7l3 1.5'),
  calendar: draw(
    'M5 5.5h14A1.5 1.5 0 0 1 20.5 7v12a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 19V7A1.5 1.5 0 0 1 5 5.5ZM8 3.5v4M16 3.5v4M3.5 10.5h17M7.5 14h4M7.5 17h7',
  ),
  shield: draw('M12 3.5 5 6v5.5c0 4.5 3 7.5 7 9 4-1.5 7-4.5 7-9V6zM9 9.5h6M9 12.5h6M10.5 15.5h3'),
  phone: draw(
    'M8.5 3h7A1.5 1.5 0 0 1 17 4.5v15a1.5 1.5 0 0 1-1.5 1.5h-7A1.5 1.5 0 0 1 7 19.5v-15A1.5 1.5 0 0 1 8.5 3ZM11 18h2',
  ),
  download: draw('M12 3.5v10m0 0 4-4m-4 4-4-4M4.5 17.5h15M8.5 21h7'),
  invite: draw(
    'M10 12a3.8 3.8 0 1 0 0-7.6 3.8 3.8 0 0 0 0 7.6ZM3 20c.8-3.3 3.4-4.9 7-4.9s6.2 1.6 7 4.9M19 8v6M16 11h6',
  ),
  compass: draw('M12 21a9 9 0 1 0 0-18 9 9 0 0 0 0 18ZM15.5 8.5l-2 5-5 2 2-5z'),
  chat: draw(
    'M5 4.5h14A1.5 1.5 0 0 1 20.5 6v9a1.5 1.5 0 0 1-1.5 1.5h-8L7 20v-3.5H5A1.5 1.5 0 0 1 3.5 15V6A1.5 1.5 0 0 1 5 4.5ZM8 9h8M8 12.5h5',
  ),
  help: draw(
    'M12 21a9 9 0 1 0 0-18 9 9 0 0 0 0 18ZM9.5 9.5a2.5 2.5 0 1 1 3.6 2.2c-.8.4-1.1.9-1.1 1.8M12 16.5v.1',
  ),
};
