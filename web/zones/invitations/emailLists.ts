/** Characters between typed or pasted addresses. E-mail programs copy them as "Name <address>". */
const SEPARATORS = /[,;\s<>]+/;

export const splitEmailText = (text: string) => text.split(SEPARATORS).filter(Boolean);

export const isValidEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text.trim());

type EmailText = string | readonly string[] | null | undefined;

/** Splits texts at the separators, and removes duplicates. */
export const normalizeEmailList = (emails: EmailText) => [
  ...new Set([emails ?? []].flat().flatMap(splitEmailText)),
];

export const validEmails = (emails: EmailText) => normalizeEmailList(emails).filter(isValidEmail);

export const uniqueLowercaseEmails = (emails: EmailText) => [
  ...new Set(validEmails(emails).map(email => email.toLowerCase())),
];
