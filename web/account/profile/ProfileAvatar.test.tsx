// @vitest-environment happy-dom
import { act, fireEvent } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { draw, rest } from '../../zones/zoneTesting';
import { ProfileAvatar } from './ProfileAvatar';

/**
 * Exactly 2 MiB. The limit is inclusive, so the cases below accept a file of this size and refuse
 * one that is a single byte larger.
 */
const MAX_BYTES = 2_097_152;

/**
 * Draws the avatar for a signed-in user who has a picture, puts one file into the hidden chooser
 * and returns what came of it: the number of uploads, the text of the last error and the picture
 * on show. The defaults describe an acceptable file, so each case names only the property that it
 * tests.
 */
async function choose({ name = 'a.png', type = 'image/png', size = 10 }, answers: Answers = {}) {
  const errors = vi.spyOn(toasts, 'showErrorToast').mockReturnValue();
  const profilePicture = 'https://pictures.test/old.png';
  const user = { id: 'u1', email: 'a@x.test', role: 'location' as const, profilePicture };
  const { sentTo } = draw(<ProfileAvatar />, { answers, state: { auth: { user } } });
  const file = new File([new Uint8Array(size)], name, { type });
  const input = document.querySelector('input');
  if (!input) throw new Error('No chooser');
  // The async `act` lets React finish the updates that the change event starts before the test
  // goes on.
  await act(async () => fireEvent.change(input, { target: { files: [file] } }));
  await rest(10);
  return {
    sent: sentTo('POST /profile_picture').length,
    said: errors.mock.lastCall?.[0],
    shown: document.querySelector('img')?.src,
  };
}

const TOO_LARGE = 'File is too large. Maximum size is 2MB.';
const WRONG_ENDING = 'Invalid file extension. Only .jpg, .jpeg, .png are allowed.';

// Each refused file breaks a single rule: "a.gif" and "png" keep the type image/png and fail by
// their names alone, while the last case keeps the name "a.png" and fails by its type.
it.each([
  { file: { name: 'A.PNG', size: MAX_BYTES }, sent: 1, said: undefined },
  { file: { size: MAX_BYTES + 1 }, sent: 0, said: TOO_LARGE },
  { file: { name: 'a.gif' }, sent: 0, said: WRONG_ENDING },
  { file: { name: 'png' }, sent: 0, said: WRONG_ENDING },
  { file: { type: 'image/gif' }, sent: 0, said: 'Unsupported file format. Only JPG and PNG are allowed.' },
])('shows "$said" for $file', async ({ file, sent, said }) => {
  expect(await choose(file, { 'POST /profile_picture': {} })).toMatchObject({ sent, said });
});

// The three answers take the three ways to a message: a status with its own text, a reason given
// by the service, and the general text when there is neither.
it.each([
  { status: 413, body: {}, said: 'File is too large. Try with a smaller image.' },
  { status: 400, body: { error: 'Blurred' }, said: 'Error: Blurred' },
  { status: 500, body: {}, said: 'Error updating profile image. Please try again.' },
])('restores the old picture after a $status response with $body', async ({ status, body, said }) => {
  const outcome = await choose({}, { 'POST /profile_picture': refuse(status, body) });
  expect(outcome).toEqual({ sent: 1, said, shown: 'https://pictures.test/old.png' });
});
