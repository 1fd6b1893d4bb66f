import { currentSession } from '../../core/service/session';
import type { OrganizationalModel } from './organizationalModels';

type Service = {
  send: (model: OrganizationalModel) => Promise<unknown>;
  /** The newest choice was refused: the last accepted one holds again. */
  onRefused: (accepted: OrganizationalModel, error: unknown) => void;
};

/** Sends one choice at a time, and always the newest. `accepted` is what the service has. */
export function makeModelSaver(accepted: OrganizationalModel, { send, onRefused }: Service) {
  let wanted = accepted;
  let isSending = false;

  async function save() {
    if (isSending) return;
    isSending = true;
    const session = currentSession();
    // Whoever signs in meanwhile has words of their own.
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
