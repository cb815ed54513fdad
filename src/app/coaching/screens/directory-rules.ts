import { isTrue } from '#core/flag';
import type { IconName } from '#core/icons/icon-names';
import { containsText } from '#core/search';
import { cleanNullText, TextEncodeDecode } from '#core/text';
import type { Settings } from '../../../environments/settings';
import type { CoachFocus, CoachFocusFlag, CoachListing, CoachTestimonial, SocialNetwork } from '../directory.records';

export type FocusGroup = 'athleteFocus' | 'formatFocus' | 'disciplineFocus';

/** The choices of each filter in the directory, in the order of its menu. */
export const FOCUS_GROUPS: Record<FocusGroup, CoachFocus[]> = {
  athleteFocus: ['beginner', 'clydesdales', 'intermediate', 'highlyCompetitive', 'elite'],
  formatFocus: ['sprint', 'olympic', 'halfIron', 'fullIron'],
  disciplineFocus: ['swim', 'bike', 'run', 'nutrition'],
};
const ON_PROFILE: typeof FOCUS_GROUPS = { ...FOCUS_GROUPS, formatFocus: ['sprint', 'halfIron', 'fullIron', 'olympic'] };
const FILTER_FLAGS: Partial<Record<string, CoachFocusFlag>> = {
  halfIron: 'halfMarathonFocus',
  fullIron: 'fullMarathonFocus',
};

/** The value of each filter in the directory. An empty string matches every coach. */
export type CoachFilters = Record<FocusGroup | 'gender' | 'name', string>;
export const NO_FILTERS: CoachFilters = {
  name: '',
  gender: '',
  athleteFocus: '',
  formatFocus: '',
  disciplineFocus: '',
};

const has = (coach: CoachListing, flag: string) => isTrue(coach[flag as CoachFocusFlag]);

export const fullNameOf = ({ firstName, lastName }: CoachListing): string => `${firstName ?? ''} ${lastName ?? ''}`;

export function matches(coach: CoachListing, { name, gender, ...groups }: CoachFilters): boolean {
  return (
    (!name.trim() || containsText(fullNameOf(coach), name)) &&
    (!gender || coach.gender === gender) &&
    Object.values(groups).every((focus) => !focus || has(coach, FILTER_FLAGS[focus] ?? `${focus}Focus`))
  );
}

export const focusOf = (coach: CoachListing): { group: string; set: CoachFocus[] }[] =>
  Object.entries(ON_PROFILE).map(([group, all]) => ({ group, set: all.filter((one) => has(coach, `${one}Focus`)) }));

/** Returns one of a coach's texts as markup that isn't sanitised yet. */
export const coachTextOf = (text: string | null | undefined): string =>
  cleanNullText(TextEncodeDecode.decodeAndReplaceBr(cleanNullText(text))).replaceAll('\n', '<br>');

const PUBLISHED = 10;

export const isPublished = ({ statusCode }: CoachTestimonial): boolean =>
  parseInt(String(statusCode), 10) === PUBLISHED;

/**
 * Returns a testimonial as markup. It was written as plain text, which the back end returns escaped or as it was typed.
 * In both cases, only its line breaks are markup; any other tag must be shown as text.
 */
export const testimonialMarkupOf = ({ message }: CoachTestimonial): string =>
  (message ?? '').replaceAll(/<(?!br\s*\/?>)/gi, '&lt;').replaceAll(/\r?\n/g, '<br>');

const NETWORKS: { key: SocialNetwork; name: string; icon: IconName; path?: string }[] = [
  { key: 'FACEBOOK', name: 'Facebook', icon: 'brand-facebook' },
  { key: 'LINKEDIN', name: 'LinkedIn', icon: 'brand-linkedin', path: 'in/' },
  { key: 'TWITTER', name: 'Twitter', icon: 'brand-twitter' },
  { key: 'INSTAGRAM', name: 'Instagram', icon: 'brand-instagram' },
  { key: 'TIKTOK', name: 'TikTok', icon: 'brand-tiktok' },
];

/** Returns a link for each social network, without an `address` if the coach's name or the network's URL is missing. */
export function socialLinksOf({ socialMedia }: CoachListing, settings: Partial<Settings>) {
  return NETWORKS.map(({ key, name, icon, path = '' }) => {
    const base = settings[`${key}_URL`];
    const handle = cleanNullText(socialMedia?.[key]);
    // Add a missing slash, but not after "@", which precedes the names on some networks.
    const start = base?.replace(/([^/@])$/, '$1/');
    const address = start && handle ? start + path + encodeURIComponent(handle).replace(/^%40/, '@') : undefined;
    return { name, icon, address };
  });
}
