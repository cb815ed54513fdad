import { isTrue } from '#core/flag';
import { TranslateHolder } from '#core/language/translate-holder';
import type { AthleteProfile } from '#core/profile/profile.records';
import { datePatternOf } from '#core/time/date-order';
import { formatDate } from '#core/time/format-date';
import type { RaceBrief } from '#schedule/race.records';
import type { LandingPageStatus } from '#sign-in/onboarding.records';
import { type EntryRow, OnboardingChecklistTable, type SectionRow } from './checklist-table';
import type { EntryKey, OnboardingSection, OnboardingState, OnboardingSubsection } from './checklist.records';

/** The data from which the checklist's cards are made. */
export interface ChecklistFacts {
  status: Partial<LandingPageStatus>;
  profile: Partial<AthleteProfile>;
  races?: RaceBrief[];
  picture?: string;
  /** Whether a verification e-mail has been sent recently. */
  isMailSent?: boolean;
  loading?: EntryKey[];
}

type Changes = Partial<OnboardingSubsection>;

const RESEND_PAUSE_MINUTES = 11;
const REQUIRED = OnboardingChecklistTable.slice(0, 2).flatMap(({ entries }) => entries);

export const scoreIn = (value: unknown): number => Number(value) || 0;

export function isEmailVerificationExpired(sentAt: string | false, now = Date.now()): boolean {
  const minutes = (now - Date.parse(sentAt || '')) / 60_000;
  return Number.isNaN(minutes) || minutes >= RESEND_PAUSE_MINUTES;
}

/** Returns the visible sections with their visible entries. */
export function sectionsFor(facts: ChecklistFacts): OnboardingSection[] {
  const hasRunScore = !!scoreIn(facts.status.runQorScore);
  const hidesCoach = !isTrue(facts.status.canBeReferredByCoach ?? true);

  return OnboardingChecklistTable.filter(({ key }) => key !== 'verifyEmail' || hasRunScore).map((section) => {
    const entries = section.entries.map((row) => entryFor(row, stateOf(row, section, facts.status), facts));
    const done = entries.filter(({ state }) => state === 'COMPLETE');
    return {
      key: section.key,
      name: section.name,
      // Entries that aren't visible count here as well.
      percentageOfCompletion: Math.floor((done.length * 100) / entries.length),
      isEnabled: entries.some(({ state }) => state !== 'UP_NEXT' && state !== 'OPTIONAL_DISABLED'),
      subsections: entries.filter(({ key }) => key !== 'addACoach' || !hidesCoach),
    };
  });
}

function stateOf(row: EntryRow, section: SectionRow, status: ChecklistFacts['status']): OnboardingState {
  const isDone = ({ source }: EntryRow) => isTrue(status[source]) || !!scoreIn(status[source]);
  if (isDone(row)) return 'COMPLETE';
  if (section.key === 'verifyEmail') return 'VERIFY_EMAIL';
  if (section.key === 'optional') return scoreIn(status.runQorScore) ? 'OPTIONAL' : 'OPTIONAL_DISABLED';
  return row === REQUIRED.find((entry) => !isDone(entry)) ? 'START' : 'UP_NEXT';
}

function entryFor(row: EntryRow, state: OnboardingState, facts: ChecklistFacts): OnboardingSubsection {
  const { key, title, description, icon, tip } = row;
  const showsPicture = key === 'personalInfo' || (key === 'verifyEmail' && state === 'COMPLETE');
  const hasTip = tip && (state === 'START' || state === 'VERIFY_EMAIL');
  return {
    key,
    title,
    description,
    state,
    iconType: 'NUCLEO',
    iconSrc: icon,
    isLoading: !!facts.loading?.includes(key),
    ...(hasTip && { toolTipConfig: { content: tip, position: 'top', translationArgs: { email: facts.status.email } } }),
    ...(showsPicture && facts.picture && { iconType: 'IMG', iconSrc: facts.picture }),
    ...(state === 'VERIFY_EMAIL' && resendTexts(facts)),
    ...(state === 'COMPLETE' && completed(row, facts)),
  };
}

function resendTexts({ isMailSent }: ChecklistFacts): Changes {
  return isMailSent
    ? { buttonText: 'onboardActionCard.button.sent', description: 'onboardLandingPage.verificationEmailSent' }
    : { buttonText: 'onboardActionCard.button.resend' };
}

function completed({ key, source }: EntryRow, { status, profile, races }: ChecklistFacts): Changes {
  switch (key) {
    case 'swimQorScore':
    case 'bikeQorScore':
    case 'runQorScore':
      return { iconType: 'SCORE', score: scoreIn(status[source]) };
    case 'verifyEmail':
      return { description: 'onboardLandingPage.eMailVerified' };
    case 'connectADevice':
      return deviceTexts(profile.devices ?? []);
    case 'addACoach': {
      const words = [TranslateHolder.instant('coach'), profile.coach?.firstName, profile.coach?.lastName];
      return { title: 'sidebar.myCoach', description: words.filter(Boolean).join(' ') };
    }
    case 'addARace':
      return raceTexts(races ?? [], datePatternOf(profile));
    default:
      return {};
  }
}

function deviceTexts(devices: { name: string }[]): Changes {
  const [first, ...others] = devices.map(({ name }) => name);
  const texts =
    first && withOthers(TranslateHolder.instant('connections.deviceConnected', { name: first }), others, '+');
  return { title: 'connections.connectedADevice', ...(texts || {}) };
}

function raceTexts(races: RaceBrief[], datePattern: string): Changes {
  const others = races.map(({ racePlanName, raceDate }) => {
    const date = formatDate(raceDate, datePattern);
    return `${racePlanName} ${TranslateHolder.instant('lib.raceForm.on')} ${date}`;
  });
  const last = others.pop();
  return last ? { title: 'lib.raceForm.addedARace', ...withOthers(last, others, ' +') } : {};
}

function withOthers(description: string, others: string[], plus: string): Changes {
  if (!others.length) return { description };
  return {
    description: `${description}, `,
    descriptionToolTip: plus + others.length,
    descriptionToolTipContent: others.join(', '),
  };
}
