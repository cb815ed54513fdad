import { map, type Observable } from 'rxjs';
import { saveEdits } from '#core/http/save-edits';
import type { AthleteProfile, LanguageCode } from '#core/profile/profile.records';
import type { UserProfileService } from '#core/profile/user-profile.service';

/** The details that a new member's forms ask for, although the profile may contain them already. */
export interface KnownDetails {
  firstName: string;
  lastName: string;
  defaultLanguageCode: LanguageCode;
}

export const detailsOf = (profile: Partial<AthleteProfile>): KnownDetails => ({
  firstName: profile.firstName ?? '',
  lastName: profile.lastName ?? '',
  defaultLanguageCode: profile.defaultLanguageCode ?? 'en',
});

/**
 * Sends the form's record. Details that the member hasn't changed since `start` are replaced by the profile's latest
 * ones.
 */
export const saveOverProfile = <Details extends KnownDetails>(
  profiles: UserProfileService,
  start: KnownDetails,
  record: Details,
  send: (record: Details) => Observable<unknown>,
): Observable<unknown> => {
  const now = profiles.profile().pipe(map((profile): Details => ({ ...record, ...detailsOf(profile) })));
  return saveEdits(now, { ...record, ...start }, record, send);
};
