/** For texts that are the same however they are spelled: without outer spaces, in small letters. */
export const comparable = (text: string | null | undefined) => (text ?? '').trim().toLowerCase();
