import type { Athlete, Untested } from '../account/members.ts';
import type { Sport } from '../prescriptions/zones.ts';
import { type Entry, timeOf } from './entries.ts';

/** The thresholds of an athlete without assessments. They include no threshold heart rate, as it can't be guessed. */
export const BEGINNER: Untested = {
  swimSecondsPer100m: 150,
  runSecondsPerKm: 390,
  runWatts: 200,
  bikeFtp: 140,
};

/** Rounds a pace, but leaves it exact enough to calculate the pace per mile or per 100 yards. */
const exactPace = (seconds: number): number => Math.round(seconds * 1000) / 1000;

/** Returns the athlete with the thresholds, heart rates and scores of these entries, the newest of which come first. */
export function assessedBy(athlete: Athlete, entries: Entry[]): Athlete {
  const entriesIn = (sport: Sport) => entries.filter(({ result }) => result.sport === sport);
  const [swims, rides, runs] = [entriesIn('swim'), entriesIn('bike'), entriesIn('run')];
  const [swim, ride, run] = [swims, rides, runs].map(([newest]) => newest?.normalised);
  const timeOfNewest = ([newest]: Entry[]) => (newest ? timeOf(newest) : '');
  const heartRateIn = (entries: Entry[]) => entries.find(({ heartRate }) => heartRate)?.heartRate;
  // Don't give new members thresholds before onboarding is finished, as a season starts once there are thresholds.
  const untested = athlete.thresholds && (athlete.untested ?? BEGINNER);
  return {
    ...athlete,
    profile: {
      ...athlete.profile,
      bikeFtp: ride?.sport === 'bike' ? Math.round(ride.watts) : untested?.bikeFtp,
      bikeLthr: heartRateIn(rides) ?? untested?.bikeLthr,
      runLthr: heartRateIn(runs) ?? untested?.runLthr,
      equalizedSwimQor: swims[0]?.scores.equalizedQor,
      equalizedBikeQor: rides[0]?.scores.equalizedQor,
      equalizedRunQor: runs[0]?.scores.equalizedQor,
    },
    assessedAt: { swim: timeOfNewest(swims), bike: timeOfNewest(rides), run: timeOfNewest(runs) },
    thresholds: untested && {
      swimSecondsPer100m: swim?.sport === 'swim' ? exactPace(swim.secondsPer100m) : untested.swimSecondsPer100m,
      runSecondsPerKm: run?.sport === 'run' ? exactPace(run.secondsPerKm) : untested.runSecondsPerKm,
      runWatts: run?.sport === 'run' ? Math.round(run.watts) : untested.runWatts,
    },
  };
}
