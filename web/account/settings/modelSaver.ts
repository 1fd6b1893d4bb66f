import { currentSession } from '../../core/service/session';
import type { OrganizationalModel } from './organizationalModels';

type Service = {
  send: (model: OrganizationalModel) => Promise<unknown>;
  /**
   * Called if the model that was selected last could not be saved. `accepted` is the model that the service still has.
   */
  onRefused: (accepted: OrganizationalModel, error: unknown) => void;
};

/**
 * Saves the selected model with one request at a time. If the user selects several models meanwhile, only the last one
 * is saved. `accepted` is the model that the service has at first.
 */
export function makeModelSaver(accepted: OrganizationalModel, { send, onRefused }: Service) {
  let wanted = accepted;
  let isSending = false;

  async function save() {
    if (isSending) return;
    isSending = true;
    const session = currentSession();
    // Another user may have signed in meanwhile.
    while (wanted !== accepted && currentSession() === session) {
      const sent = wanted;
      try {
        await send(sent);
        accepted = sent;
      } catch (error) {
        if (wanted !== sent) continue;
        wanted = accepted;
        onRefused(accepted, error);
      }
    }
    isSending = false;
  }

  return {
    choose(model: OrganizationalModel) {
      wanted = model;
    },
    save,
  };
}
