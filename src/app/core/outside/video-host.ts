import { environment } from '#environment';

export interface VideoHost {
  /** What to load into the host's player frame; null for an address that is not the host's. */
  frameAddress(address: string): string | null;
}

/** Only https addresses of exactly this domain, or of one below it, ever reach a frame. */
export const videoHostAt = (domain: string): VideoHost => ({
  frameAddress(address) {
    const link = document.createElement('a');
    // A video never starts by itself; parameters that followed the wish stay a query.
    link.href = address.replace(/\?autoplay=1(?:(&)|(?=#|$))/, (_wish, more?: string) => (more ? '?' : ''));
    const isHosted = link.protocol === 'https:' && `.${link.host}`.endsWith(`.${domain.toLowerCase()}`);
    return isHosted ? link.href : null;
  },
});

const filesOnly: VideoHost = { frameAddress: () => null };

export const videoHost = environment.VIDEO_HOST ? videoHostAt(environment.VIDEO_HOST) : filesOnly;
