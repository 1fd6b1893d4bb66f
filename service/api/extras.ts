/*
 * Serves three small features for the signed-in user: alerts, the onboarding guide and the list of
 * content downloaded for offline use. The records of all users lie together in `world`, so each
 * handler first narrows them to the user's own by owner or user id. Some handlers also complete
 * steps of the guide as a side effect, which is why the guide's state can change without a request
 * to its own routes.
 */
import { createHash } from 'node:crypto';
import { findOr404, type SignedInRequest, type Routes } from '../http/request';
import { allOf } from '../http/fields';
import { refuse } from '../http/refusal';
import { completeStep, guideOf } from '../guide';
import { omit, withBothIds } from '../present';
import type { GuideStepId, OfflineContentRecord, OnboardingGuide } from '../records';
import { alert, copyOnDisk } from '../requests';
import type { OfflineItem, StoredAlert } from '../world';

/**
 * Another user's alert is answered with 404, like one that doesn't exist. Reading, changing and
 * deleting one alert go through here, so the check of the owner is in one place.
 */
function findAlert({ world, me, param }: SignedInRequest): StoredAlert {
  const alert = findOr404(world.alerts, param('id'), 'alert');
  return alert.ownerId === me.id ? alert : refuse(404, `There is no alert "${alert.id}".`);
}
/**
 * The owner's id is for the service only and is removed from answers.
 */
const showAlert = (alert: StoredAlert) => withBothIds(omit(alert, 'ownerId'));

function showGuide({ world, me }: SignedInRequest): OnboardingGuide {
  // This step is completed when the guide is shown, and not when the profile is saved. Both fields
  // must be filled by then.
  if (me.company_name && me.business_type) completeStep(world, me.id, 'setup_complete');
  return guideOf(world, me.id);
}

function dismissGuide(request: SignedInRequest, dismissed: boolean) {
  guideOf(request.world, request.me.id).dismissed = dismissed;
  return showGuide(request);
}

function dismissStep(request: SignedInRequest, dismissed: boolean) {
  const id = request.param('id');
  // The cast only satisfies the type checker: the id comes from the address and may be any text,
  // so the missing step is handled below.
  const step = guideOf(request.world, request.me.id).steps.find(step => step.id === (id as GuideStepId));
  if (!step) return refuse(404, `The guide has no step "${id}".`);
  step.dismissed = dismissed;
  return showGuide(request);
}

const readCopy = ({ me, body }: SignedInRequest): OfflineItem => ({
  userId: me.id,
  ...allOf(body, copyOnDisk),
});

/**
 * A download is identified by user, device and media together. The same playlist on two devices
 * makes two items, each with its own tracks.
 */
const findCopy = ({ world }: SignedInRequest, { userId, deviceId, mediaId }: OfflineItem) =>
  world.offline.find(
    item => item.userId === userId && item.deviceId === deviceId && item.mediaId === mediaId,
  );

function noteDownload(request: SignedInRequest) {
  const item = readCopy(request);
  const known = findCopy(request, item);
  // Merges without duplicates: known tracks a, b and new tracks b, c give a, b, c. Reporting a
  // download twice changes nothing.
  if (known) known.tracks = [...new Set([...known.tracks, ...item.tracks])];
  else request.world.offline.push(item);
  completeStep(request.world, request.me.id, 'download_offline');
}

function forgetDownload(request: SignedInRequest) {
  const item = readCopy(request);
  const known = findCopy(request, item);
  // Deleting something that was never noted is no error.
  if (!known) return;
  known.tracks = known.tracks.filter(id => !item.tracks.includes(id));
  // An item without tracks would still be listed as offline content, so it goes with its last
  // track. Removing a from a, b keeps the item; removing b as well drops it.
  if (!known.tracks.length) request.world.offline = request.world.offline.filter(other => other !== known);
}

/** The items that the user has downloaded and that still exist, each with a hash of its current content. */
function offlineContent({ world, me }: SignedInRequest): OfflineContentRecord[] {
  // The map's keys merge the same media from several devices into one entry.
  const items = new Map(
    world.offline.filter(({ userId }) => userId === me.id).map(item => [item.mediaId, item.mediaType]),
  );
  // `flatMap` drops an item when it gets an empty array, and takes a plain object as one entry.
  return [...items].flatMap(([id, mediaType]) => {
    const media = mediaType === 'playlist' ? world.playlists.get(id) : world.stations.get(id);
    if (!media) return [];
    // Playing a playlist changes its index, but not its content.
    const content = JSON.stringify({ ...media, index: 0 });
    const mediaHash = createHash('sha256').update(content).digest('hex');
    return { mediaId: { _id: id }, mediaType, mediaHash };
  });
}

export const extraRoutes: Routes = {
  'GET /alerts': ({ world, me }) =>
    [...world.alerts.values()].filter(({ ownerId }) => ownerId === me.id).map(showAlert),
  'GET /alerts/:id': request => showAlert(findAlert(request)),
  'POST /alerts': ({ live, world, me, body }) => {
    const id = live.newId();
    const added = { id, ownerId: me.id, ...allOf(body, alert) };
    world.alerts.set(id, added);
    return showAlert(added);
  },
  'PUT /alerts/:id': request => showAlert(Object.assign(findAlert(request), request.body)),
  'DELETE /alerts/:id': request => {
    // Looking the alert up first makes sure that only its owner can delete it.
    request.world.alerts.delete(findAlert(request).id);
  },

  'GET /onboarding-guide': showGuide,
  'POST /onboarding-guide/dismiss': request => dismissGuide(request, true),
  'DELETE /onboarding-guide/dismiss': request => dismissGuide(request, false),
  'POST /onboarding-guide/steps/:id/dismiss': request => dismissStep(request, true),
  'DELETE /onboarding-guide/steps/:id/dismiss': request => dismissStep(request, false),

  'POST /offline-content/downloaded': noteDownload,
  'POST /offline-content/delete': forgetDownload,
  'GET /offline-content': offlineContent,
};
