import { environment } from '#environment';

export interface VideoHost {
  /**
   * Returns the address that shows a video in a frame with the host's own player. Null if the video isn't on this host.
   */
  frameAddress(address: string): string | null;
}

/** Accepts only https addresses on this domain and its subdomains. */
export const videoHostAt = (domain: string): VideoHost => ({
  frameAddress(address) {
    const link = document.createElement('a');
    // Remove a leading `autoplay=1`, so that the video doesn't start by itself. The parameters after it stay.
    link.href = address.replace(/\?autoplay=1(?:(&)|(?=#|$))/, (_wish, more?: string) => (more ? '?' : ''));
    const isHosted = link.protocol === 'https:' && `.${link.host}`.endsWith(`.${domain.toLowerCase()}`);
    return isHosted ? link.href : null;
  },
});

const filesOnly: VideoHost = { frameAddress: () => null };

export const videoHost = environment.VIDEO_HOST ? videoHostAt(environment.VIDEO_HOST) : filesOnly;
