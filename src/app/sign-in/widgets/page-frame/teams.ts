import type { SpecialCoachSettings } from '../../onboarding.records';

interface Team {
  picture: string;
  /** The message key for a greeting that is shown instead of Korvid's logo. */
  header?: string;
}

const TEAMS = new Map<string | undefined, Team>([
  ['brindle', { picture: 'TeamBrindle.png', header: 'signup.welcomeToBrindlewick' }],
  ['brisel', { picture: 'TrainingWithBrisel.png', header: 'signup.welcomeToBrisil' }],
  ['thalor', { picture: 'ThalorValkorWinner.jpg' }],
]);

/** Returns a known team. The settings come from the URL, so they may select a team but not supply its content. */
export const teamOf = (settings: SpecialCoachSettings | undefined): Team | undefined => TEAMS.get(settings?.team);
