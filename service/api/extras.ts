import { createHash } from 'node:crypto';
import { one, type Ask, type Routes } from '../http/ask';
import { allOf } from '../http/fields';
import { refuse } from '../http/refusal';
import { completeStep, guideOf } from '../guide';
import { omit, withBothIds } from '../present';
import type { GuideStepId, OfflineContentRecord, OnboardingGuide } from '../records';
import { alert, copyOnDisk } from '../requests';
import type { OfflineItem, StoredAlert } from '../world';

function findAlert({ world, me, param }: Ask): StoredAlert {
  const alert = one(world.alerts, param('id'), 'alert');
  return alert.ownerId === me.id ? alert : refuse(404, `There is no alert "${alert.id}".`);
}
const showAlert = (alert: StoredAlert) => withBothIds(omit(alert, 'ownerId'));

function showGuide({ world, me }: Ask): OnboardingGuide {
  if (me.company_name && me.business_type) completeStep(world, me.id, 'setup_complete');
  return guideOf(world, me.id);
}

function dismissGuide(ask: Ask, dismissed: boolean) {
  guideOf(ask.world, ask.me.id).dismissed = dismissed;
  return showGuide(ask);
}

function dismissStep(ask: Ask, dismissed: boolean) {
  const id = ask.param('id');
  const step = guideOf(ask.world, ask.me.id).steps.find(step => step.id === (id as GuideStepId));
  if (!step) return refuse(404, `The guide has no step "${id}".`);
  step.dismissed = dismissed;
  return showGuide(ask);
}

const readCopy = ({ me, body }: Ask): OfflineItem => ({ userId: me.id, ...allOf(body, copyOnDisk) });

const findCopy = ({ world }: Ask, { userId, deviceId, mediaId }: OfflineItem) =>
  world.offline.find(
    item => item.userId === userId && item.deviceId === deviceId && item.mediaId === mediaId,
  );

function noteDownload(ask: Ask) {
  const item = readCopy(ask);
  const known = findCopy(ask, item);
  if (known) known.tracks = [...new Set([...known.tracks, ...item.tracks])];
  else ask.world.offline.push(item);
  completeStep(ask.world, ask.me.id, 'download_offline');
}

function forgetDownload(ask: Ask) {
  const item = readCopy(ask);
  const known = findCopy(ask, item);
  if (!known) return;
  known.tracks = known.tracks.filter(id => !item.tracks.includes(id));
  if (!known.tracks.length) ask.world.offline = ask.world.offline.filter(other => other !== known);
}

/** What the caller holds offline and still exists, each with a hash of the item as it is now. */
function offlineContent({ world, me }: Ask): OfflineContentRecord[] {
  const items = new Map(
    world.offline.filter(({ userId }) => userId === me.id).map(item => [item.mediaId, item.mediaType]),
  );
  return [...items].flatMap(([id, mediaType]) => {
    const media = mediaType === 'playlist' ? world.playlists.get(id) : world.stations.get(id);
    if (!media) return [];
    // Moving on in a playlist doesn't change it.
    const content = JSON.stringify({ ...media, index: 0 });
    const mediaHash = createHash('sha256').update(content).digest('hex');
    return { mediaId: { _id: id }, mediaType, mediaHash };
  });
}

export const extraRoutes: Routes = {
  'GET /alerts': ({ world, me }) =>
    [...world.alerts.values()].filter(({ ownerId }) => ownerId === me.id).map(showAlert),
  'GET /alerts/:id': ask => showAlert(findAlert(ask)),
  'POST /alerts': ({ live, world, me, body }) => {
    const id = live.newId();
    const added = { id, ownerId: me.id, ...allOf(body, alert) };
    world.alerts.set(id, added);
    return showAlert(added);
  },
  'PUT /alerts/:id': ask => showAlert(Object.assign(findAlert(ask), ask.body)),
  'DELETE /alerts/:id': ask => {
    ask.world.alerts.delete(findAlert(ask).id);
  },

  'GET /onboarding-guide': showGuide,
  'POST /onboarding-guide/dismiss': ask => dismissGuide(ask, true),
  'DELETE /onboarding-guide/dismiss': ask => dismissGuide(ask, false),
  'POST /onboarding-guide/steps/:id/dismiss': ask => dismissStep(ask, true),
  'DELETE /onboarding-guide/steps/:id/dismiss': ask => dismissStep(ask, false),

  'POST /offline-content/downloaded': noteDownload,
  'POST /offline-content/delete': forgetDownload,
  'GET /offline-content': offlineContent,
};
