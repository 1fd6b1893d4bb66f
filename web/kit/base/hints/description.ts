/** Read out after the name of a control. The linter does not know the attribute yet. */
export const description = (text: string | undefined) => ({ 'aria-description': text });
