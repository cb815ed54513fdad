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

/** The directory's filter reads the two "marathon" flags. The coach's profile reads the two "iron" flags instead. */
export type CoachFocusFlag = `${CoachFocus | 'halfMarathon' | 'fullMarathon'}Focus`;

export type SocialNetwork = 'FACEBOOK' | 'LINKEDIN' | 'TWITTER' | 'INSTAGRAM' | 'TIKTOK';

/** A coach in the directory. A focus flag that is set is the string "true". */
export interface CoachListing extends Partial<Record<CoachFocusFlag, string>> {
  coachId: number;
  firstName: string;
  lastName: string;
  email: string;
  city?: string;
  state?: string;
  gender?: 'male' | 'female';
  /** A path below the back end's base URL. */
  profilePhoto?: string;
  /** This field and the next four may be URI-encoded, and may contain "<br />". */
  about?: string;
  qualifications?: string;
  experience?: string;
  coachingPhilosophy?: string;
  background?: string;
  socialMedia?: Partial<Record<SocialNetwork, string>>;
}

export interface CoachTestimonial {
  /** Sent as plain text, but returned as markup: see `testimonialMarkupOf`. */
  message: string;
  athleteId: number;
  athleteName: string;
  athleteLocation: string;
  /** A path below the back end's base URL. */
  athletePhotoSmall?: string;
  /** 30 when submitted, 10 once published. */
  statusCode: number | string;
  sortOrder: string;
  coachId: number;
  /** The coach's first name. */
  coachName: string;
}

export interface CoachPicture {
  /** A path below the back end's base URL. */
  medium?: string;
}
