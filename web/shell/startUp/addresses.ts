const SECRETS = /(\/impersonate)\/[^\s"'?#]+|([?&#](?:token|account-auth)=)[^\s"'&#]+/g;

/** URLs may contain a session, which third-party services must not get. */
export const withoutSecrets = (text: string) =>
  text.replace(SECRETS, (_, path: string = '', name: string = '') => path + name);

export const isSafeScript = (address: string) =>
  URL.canParse(address) && new URL(address).protocol === 'https:';
