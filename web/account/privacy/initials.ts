/** Initials of the first two names, or of the e-mail address if there is no name. */
export const getInitials = (fullName: string, email: string) =>
  (fullName ? fullName.split(' ').filter(Boolean).slice(0, 2) : [email])
    .map(word => [...word][0] ?? '')
    .join('')
    .toUpperCase();
