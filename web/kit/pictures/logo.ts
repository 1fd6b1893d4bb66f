import fullLogo from './fullLogo.svg';
import mark from '../../../assets/icons/mark.svg?inline';

/** The square logo without the name. */
export const LOGO_MARK_DATA_URI = mark;

/** The logo followed by the name; the aspect ratio is 342.76 : 80. */
export const FULL_LOGO_URL = fullLogo;
