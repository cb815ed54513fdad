import type { SpecialCoachSettings } from '../../onboarding.records';

interface Team {
  picture: string;
  /** A message key. */
  header?: string;
}

const TEAMS = new Map<string | undefined, Team>([
  ['brindle', { picture: 'TeamBrindle.png', header: 'signup.welcomeToBrindlewick' }],
  ['brisel', { picture: 'TrainingWithBrisel.png', header: 'signup.welcomeToBrisil' }],
  ['thalor', { picture: 'ThalorValkorWinner.jpg' }],
]);

/** The settings travel in the address, so they may only pick a team: what is shown comes from here. */
export const teamOf = (settings: SpecialCoachSettings | undefined): Team | undefined => TEAMS.get(settings?.team);
