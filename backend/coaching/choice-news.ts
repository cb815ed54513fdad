import { levelNamed, VOLUME_DISCIPLINES } from '#preferences/weekly-volume';
import type { VolumeDiscipline } from '#preferences/weekly-volume.records';
import type { Athlete } from '../account/members.ts';
import { trainingDaysOf, volumeOf } from '../account/training-choices.ts';
import type { Caller } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { weekdayName } from '../kit/weekdays.ts';
import { notifyCoach } from './coach-notifications.ts';

function volumeInWords(athlete: Athlete, discipline: VolumeDiscipline): string {
  const { preference, fixedLevel } = volumeOf(athlete)[discipline];
  return fixedLevel ? `${fixedLevel} a week` : levelNamed(discipline, preference).label;
}

/** Returns the training choices whose changes are reported to the coach, such as "Monday" for "day off". */
function choicesInWords(athlete: Athlete): Record<string, string> {
  const { dayOff, bikeLongSessionDay, runLongSessionDay } = trainingDaysOf(athlete.profile);
  return {
    'day off': dayOff === 'none' ? 'None' : weekdayName(dayOff),
    'long bike day': weekdayName(bikeLongSessionDay),
    'long run day': weekdayName(runLongSessionDay),
    ...Object.fromEntries(VOLUME_DISCIPLINES.map((each) => [`${each} volume`, volumeInWords(athlete, each)])),
  };
}

export function announceChoices(context: Context, before: Athlete, after: Athlete, author: Caller): void {
  const former = choicesInWords(before);
  for (const [name, value] of Object.entries(choicesInWords(after))) {
    if (value === former[name]) continue;
    const news = {
      notificationType: 'ATHLETE_PREFERENCE_CHANGED',
      notificationTitle: `Changed the ${name}`,
      notificationActivityDetails: `From ${former[name]} to ${value}`,
    } as const;
    notifyCoach(context, after.id, news, author);
  }
}
