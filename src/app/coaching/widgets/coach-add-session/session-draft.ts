import { computed, Service, signal } from '@angular/core';
import { isAlike, withEdits } from '#core/edits';
import type { SessionPatch } from '#schedule/schedule-request.records';
import type { ScheduledSession, SessionDetail } from '#schedule/schedule.records';
import { monthFirst } from '#schedule/schedule-wire';
import { disciplineOf, isBlank } from '#schedule/session-rules';
import type { CoachPlanSession } from '../../coach-session.records';
import type { ApplicationSessionType, AthleteSessionType } from './coach-session-type-options';

/** Where the session belongs in the athlete's plan. */
type Place = Pick<CoachPlanSession, 'athleteId' | 'date' | 'phaseId'>;

export const wholeNumberOf = (value: unknown): number => parseInt(String(value), 10) || 0;

function emptyPlan(place: Place, discipline = '', kind?: ApplicationSessionType): CoachPlanSession {
  return {
    ...place,
    isSystemGenerated: 'false',
    isCoachCreated: 'true',
    isCoachAdjusted: 'false',
    isAthleteCreated: 'false',
    plannedTotal: 0,
    sessionLevel: 0,
    warmUpDuration: 0,
    ...(kind === 'korvid' && { warmUpImpact: 1 }),
    sessionType: discipline,
    sessionTime: '05:00AM',
    sessionName: discipline,
  };
}

/** Holds everything that the coach has entered. The wizard's steps share it, so that going back loses nothing. */
@Service({ autoProvided: false })
export class SessionDraft {
  private place: Place = { date: '' };

  readonly athleteSessionType = signal<AthleteSessionType | undefined>(undefined);
  readonly applicationSessionType = signal<ApplicationSessionType | undefined>(undefined);
  readonly zoneId = signal<number | undefined>(undefined);
  readonly planSession = signal(emptyPlan(this.place));
  /** The texts that the coach has edited, as in the editors: with the titles of resources instead of their keys. */
  readonly written = signal<SessionDetail>({});
  /** For each edited text, the session's planned duration when the coach wrote it, in seconds. */
  readonly writtenFor = signal<Partial<Record<keyof SessionDetail, number>>>({});
  /** The session to edit, as it was when the wizard opened. `original` is its plan or, after a save, the saved plan. */
  readonly session = signal<ScheduledSession | undefined>(undefined);
  readonly original = signal<CoachPlanSession | undefined>(undefined);

  readonly isEditMode = computed(() => !!this.session());
  readonly isBlank = computed(() => this.applicationSessionType() === 'blank');

  fillInitialValues(place: Place): void {
    this.place = { ...place, date: monthFirst(place.date) };
    this.choose();
  }

  /** Starts an empty plan for a discipline and a kind of session. */
  choose(discipline?: AthleteSessionType, kind?: ApplicationSessionType): void {
    this.athleteSessionType.set(discipline);
    this.applicationSessionType.set(kind);
    this.zoneId.set(undefined);
    this.written.set({});
    this.planSession.set(emptyPlan(this.place, discipline, kind));
  }

  convertFrom(session: ScheduledSession): void {
    const discipline = disciplineOf(session);
    this.choose(discipline === 'race' ? 'other' : discipline, isBlank(session) ? 'blank' : 'korvid');
    this.change(this.valuesOf(session));
    this.original.set(this.planSession());
    this.session.set(session);
  }

  write(field: keyof SessionDetail, text: string): void {
    this.written.update((written) => ({ ...written, [field]: text }));
    this.writtenFor.update((lengths) => ({ ...lengths, [field]: this.planSession().plannedTotal }));
  }

  change(changes: Partial<CoachPlanSession>): void {
    this.planSession.update((plan) => ({ ...plan, ...changes }));
  }

  entries() {
    return { plan: this.planSession(), written: this.written() };
  }

  /**
   * Whether the coach has made more edits while `sent` was being saved. If so, the plan in `sent` becomes `original`.
   */
  goesOnFrom(sent: ReturnType<SessionDraft['entries']>): boolean {
    if (isAlike(sent, this.entries())) return false;
    this.original.set(sent.plan);
    return true;
  }

  getNewSessionModel(): CoachPlanSession {
    const plan = this.planSession();
    return { ...plan, warmUpDuration: plan.warmUpDuration / 60, dayName: null, actualTotal: '' };
  }

  /** Returns the values to save: those that are stored `now`, with the coach's edits applied. */
  getPartialUpdateSessionModel(now: ScheduledSession): SessionPatch {
    const [stored, before, edited] = [this.valuesOf(now), this.original()!, this.planSession()];
    const plan = withEdits({ ...edited, ...stored }, before, edited);
    const details = this.detailsOver(stored.sessionDetailData, before.sessionDetailData, edited.sessionDetailData);
    return {
      isCoachAdjusted: 'true',
      sessionLevel: plan.sessionLevel,
      plannedTotal: plan.plannedTotal,
      warmUpImpact: plan.warmUpImpact ?? null,
      warmUpDuration: plan.warmUpDuration / 60,
      customNotes: plan.sessionNotes?.[0]?.content ?? '',
      sessionDetail: details,
      title: details.title,
    };
  }

  /**
   * Merges the texts one by one. A text that somebody else has stored meanwhile replaces a proposed text, but not one
   * that the coach has written.
   */
  private detailsOver(stored: SessionDetail, before: SessionDetail = {}, edited: SessionDetail = {}): SessionDetail {
    const isTouched = ([field]: [string, unknown]) => field in this.written();
    const own: SessionDetail = Object.fromEntries(Object.entries(edited).filter(isTouched));
    return withEdits(withEdits(edited, before, stored), before, own);
  }

  private valuesOf(session: ScheduledSession) {
    const { sessionStackId, sessionDetail, sessionNotes, sessionZoneLabel } = session;
    return {
      sessionStackId,
      sessionNotes: [{ content: sessionNotes?.[0]?.content ?? '' }],
      sessionLevel: wholeNumberOf(session.sessionLevel),
      plannedTotal: wholeNumberOf(session.plannedTotal),
      warmUpDuration: wholeNumberOf(session.warmUpDuration) * 60,
      warmUpImpact: wholeNumberOf(session.warmUpImpact) || this.planSession().warmUpImpact,
      sessionDetailData: { ...sessionDetail, title: sessionDetail?.title || sessionZoneLabel },
    };
  }
}
