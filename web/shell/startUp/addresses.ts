const SECRETS = /(\/impersonate)\/[^\s"'?#]+|([?&#](?:token|account-auth)=)[^\s"'&#]+/g;

/** Addresses may carry a session; outside services must not see it. */
export const withoutSecrets = (text: string) =>
  text.replace(SECRETS, (_, path: string = '', name: string = '') => path + name);

export const isSafeScript = (address: string) =>
  URL.canParse(address) && new URL(address).protocol === 'https:';
