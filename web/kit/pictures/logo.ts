import fullLogo from './fullLogo.svg';
import mark from '../../../assets/icons/mark.svg?inline';

/** The square mark. */
export const LOGO_MARK_DATA_URI = mark;

/** The mark followed by the name; 342.76 to 80. */
export const FULL_LOGO_URL = fullLogo;
