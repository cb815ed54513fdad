export type CoachFocus =
  | 'beginner'
  | 'clydesdales'
  | 'intermediate'
  | 'highlyCompetitive'
  | 'elite'
  | 'sprint'
  | 'olympic'
  | 'halfIron'
  | 'fullIron'
  | 'swim'
  | 'bike'
  | 'run'
  | 'nutrition';

/** The directory's filter reads the two "marathon" flags where the profile reads the two "iron" ones. */
export type CoachFocusFlag = `${CoachFocus | 'halfMarathon' | 'fullMarathon'}Focus`;

export type SocialNetwork = 'FACEBOOK' | 'LINKEDIN' | 'TWITTER' | 'INSTAGRAM' | 'TIKTOK';

/** One coach of the directory. A focus flag is the text "true" when set. */
export interface CoachListing extends Partial<Record<CoachFocusFlag, string>> {
  coachId: number;
  firstName: string;
  lastName: string;
  email: string;
  city?: string;
  state?: string;
  gender?: 'male' | 'female';
  /** A path below the back end's base address. */
  profilePhoto?: string;
  /** These five may be URI-encoded, and may hold "<br />". */
  about?: string;
  qualifications?: string;
  experience?: string;
  coachingPhilosophy?: string;
  background?: string;
  socialMedia?: Partial<Record<SocialNetwork, string>>;
}

export interface CoachTestimonial {
  /** Sent as plain text, and answered as markup. */
  message: string;
  athleteId: number;
  athleteName: string;
  athleteLocation: string;
  /** A path below the back end's base address. */
  athletePhotoSmall?: string;
  /** 30 when submitted, 10 once published. */
  statusCode: number | string;
  sortOrder: string;
  coachId: number;
  /** The first name. */
  coachName: string;
}

export interface CoachPicture {
  /** A path below the back end's base address. */
  medium?: string;
}
