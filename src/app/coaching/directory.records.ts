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

/**
 * The flags for what a coach specialises in, such as "swimFocus". For long races, the directory's filter reads the two
 * "marathon" flags, but the coach's profile reads the two "iron" flags.
 */
export type CoachFocusFlag = `${CoachFocus | 'halfMarathon' | 'fullMarathon'}Focus`;

export type SocialNetwork = 'FACEBOOK' | 'LINKEDIN' | 'TWITTER' | 'INSTAGRAM' | 'TIKTOK';

/** A coach in the directory. A focus flag contains the string "true" if it is set. */
export interface CoachListing extends Partial<Record<CoachFocusFlag, string>> {
  coachId: number;
  firstName: string;
  lastName: string;
  email: string;
  city?: string;
  state?: string;
  gender?: 'male' | 'female';
  /** The path of the coach's picture, relative to the back end's base URL. */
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
  /** Plain text when it is sent. In an answer, it may be escaped: see `testimonialMarkupOf`. */
  message: string;
  athleteId: number;
  athleteName: string;
  athleteLocation: string;
  /** The path of the athlete's picture, relative to the back end's base URL. */
  athletePhotoSmall?: string;
  /** The testimonial's state: 30 when it is submitted, 10 once it is published. */
  statusCode: number | string;
  sortOrder: string;
  coachId: number;
  /** The coach's first name. */
  coachName: string;
}

export interface CoachPicture {
  /** The picture's path, relative to the back end's base URL. */
  medium?: string;
}
