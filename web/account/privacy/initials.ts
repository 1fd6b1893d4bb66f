/** Of the first two names, else of the e-mail address. */
export const getInitials = (fullName: string, email: string) =>
  (fullName ? fullName.split(' ').filter(Boolean).slice(0, 2) : [email])
    .map(word => [...word][0] ?? '')
    .join('')
    .toUpperCase();
