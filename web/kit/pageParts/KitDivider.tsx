/*
 * Draws a horizontal rule, styled through the `kit-divider` class.
 */
import './KitDivider.css';

export const KitDivider = () => <hr className="kit-divider" />;
