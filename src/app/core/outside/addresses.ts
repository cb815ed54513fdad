import { environment } from '#environment';

/** Returns the hosts that a link from outside may lead to: the product's own, and those in the settings. */
function trustedHosts(): string[] {
  const { KORVID_URL, API_ENDPOINT, RUNQOR_URL, VANTRIX_URL } = environment;
  const { DEVICES_CALLBACK_URL, GARMIN_CONFIRM_URL, TRUSTED_HOSTS } = environment;
  const own = [KORVID_URL, API_ENDPOINT, RUNQOR_URL, VANTRIX_URL, DEVICES_CALLBACK_URL, GARMIN_CONFIRM_URL]
    .filter(Boolean)
    .map((url) => new URL(url).host);
  return [...own, ...TRUSTED_HOSTS.split(',').map((host) => host.trim().toLowerCase())].filter(Boolean);
}

function parse(address: string | null | undefined): URL | null {
  try {
    return address ? new URL(address, location.origin) : null;
  } catch {
    return null;
  }
}

/** Returns the address as a path of this application, with query and fragment. Null if it leads anywhere else. */
export function ownPath(address: string | null | undefined): string | null {
  const url = parse(address);
  const isOwn = url?.origin === location.origin && url.protocol === location.protocol;
  // "/.//host" resolves to the path "//host", which a browser would open as another site.
  return isOwn && !url.pathname.startsWith('//') ? url.pathname + url.search + url.hash : null;
}

export function isTrustedSite(address: string | null | undefined): boolean {
  const url = parse(address);
  return url?.protocol === 'https:' && url.origin !== location.origin && trustedHosts().includes(url.host);
}

/**
 * Returns a safe target for an address from outside: the address itself if it leads to a page of this application or to
 * a trusted site, otherwise the start page.
 */
export function safeTarget(address: string | null | undefined): string {
  return ownPath(address) ?? (isTrustedSite(address) ? parse(address)!.href : '/');
}
