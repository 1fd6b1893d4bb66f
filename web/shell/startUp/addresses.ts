const SECRETS = /(\/impersonate)\/[^\s"'?#]+|([?&#](?:token|account-auth)=)[^\s"'&#]+/g;

/** Addresses may carry a session; outside services must not see it. */
export const withoutSecrets = (text: string) =>
  text.replace(SECRETS, (_, path: string = '', name: string = '') => path + name);

const LOCAL_HOSTS = ['localhost', '127.0.0.1'];

export const isLocalHost = (host: string) => LOCAL_HOSTS.includes(host);

export function isSafeScript(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, hostname } = new URL(address);
  return protocol === 'https:' || (protocol === 'http:' && isLocalHost(hostname));
}
