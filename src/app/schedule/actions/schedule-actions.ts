import { inject, Service } from '@angular/core';
import {
  catchError,
  EMPTY,
  firstValueFrom,
  forkJoin,
  map,
  type Observable,
  of,
  share,
  switchMap,
  throwError,
  timeout,
} from 'rxjs';
import { isAlike } from '#core/edits';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { isAnswerLost } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { OnceOnly } from '#core/http/once-only';
import { saveEdits } from '#core/http/save-edits';
import { sameId } from '#core/ids';
import { TranslationService } from '#core/language/translation.service';
import { type Day, readDay, writeDay } from '#core/time/days';
import { DailyMetricsService } from '../daily-metrics.service';
import { DataFilesService } from '../data-files.service';
import type { MetricValues } from '../metrics.records';
import type {
  FileUploadAnswer,
  MapPoint,
  NewSessionInput,
  ScheduleDeleteResult,
  ScheduleScope,
  SessionPatch,
} from '../schedule-request.records';
import type { Id, ScheduledSession, TrainingDay, UnlinkedFile } from '../schedule.records';
import { monthFirst } from '../schedule-wire';
import { SeasonPlannerService } from '../season-planner.service';
import { disciplineOf, hasFiles, isCompleted, isRace } from '../session-rules';
import { WeeklyService } from '../weekly.service';
import { type ActionOptions, type ActionOutcome, ActionRunner, type ActionTexts, type Step } from './action-runner';

/** A whole day. If the day has no phase id of its own, pass `{ ...day, phaseId }`. */
export type DayTarget = Pick<TrainingDay, 'date' | 'phaseId' | 'sessions'>;

export type ActionTarget = ScheduledSession[] | DayTarget;

export type MoveOrCopy = 'move' | 'copy';

/** How long `confirmDelete` may reload the sessions before it asks. Any longer, and the button would seem broken. */
const LONGEST_READ_MS = 3000;

const texts = (title: string, wait: string, done: string): ActionTexts => ({
  title: `menuAction.${title}`,
  wait: `menuAction.${wait}`,
  done: `menuAction.${done}`,
});

const TEXTS = {
  move: texts('movingSession', 'movingWait', 'moved'),
  copy: texts('copyingSession', 'copyWait', 'copied'),
  add: texts('addingSession', 'addingWait', 'added'),
  restore: texts('restoringSession', 'restoringWait', 'restored'),
  delete: texts('deletingSession', 'deletingWait', 'deleted'),
  unlink: texts('unlinkingFile', 'unlinkingWait', 'unlinked'),
  replace: texts('replacingSession', 'replacingWait', 'replaced'),
  update: texts('updatingSession', 'updatingWait', 'updated'),
  upload: texts('uploadingFile', 'uploadWait', 'uploaded'),
  uploadUnlinked: { ...texts('uploadingFile', 'uploadWait', 'uploaded'), note: 'menuAction.uploadedUnlinked' },
  create: texts('creatingSession', 'creatingWait', 'created'),
  link: texts('linkingFile', 'linkingWait', 'linked'),
  deleteFile: texts('deletingFile', 'deletingFileWait', 'fileDeleted'),
  metrics: texts('submittingMetricsTitle', 'submittingMetrics', 'metricsSaved'),
};

/** Changes the schedule, for every screen. Each action shows its progress, reloads the data and reports the outcome. */
@Service()
export class ScheduleActions {
  private readonly runner = inject(ActionRunner);
  private readonly weekly = inject(WeeklyService);
  private readonly planner = inject(SeasonPlannerService);
  private readonly files = inject(DataFilesService);
  private readonly metrics = inject(DailyMetricsService);
  private readonly translate = inject(TranslationService);
  private readonly once = inject(OnceOnly);
  private readonly freshness = inject(Freshness);
  /** The ids of the sessions that `confirmDelete` is reading, joined by commas. */
  private aboutToAsk?: string;

  move(target: ActionTarget, to: Day, options?: ActionOptions): Promise<ActionOutcome> {
    const steps = stepsFor(target, options, (from, id, scope) =>
      this.weekly.move(from, writeDay(to, 'M/D/YYYY'), id, scope),
    );
    return this.runner.run(TEXTS.move, steps, options);
  }

  copy(target: ActionTarget, to: Day, options?: ActionOptions): Promise<ActionOutcome> {
    const steps = stepsFor(target, options, (from, id, scope) =>
      this.once.send(['copy', from, id, to], this.weekly.copy(from, writeDay(to, 'M/D/YYYY'), id, scope)),
    );
    return this.runner.run(TEXTS.copy, steps, options);
  }

  moveOrCopy(action: MoveOrCopy, target: ActionTarget, to: Day, options?: ActionOptions): Promise<ActionOutcome> {
    return action === 'move' ? this.move(target, to, options) : this.copy(target, to, options);
  }

  restore(target: ActionTarget, options?: ActionOptions): Promise<ActionOutcome> {
    const steps = stepsFor(target, options, (from, id, scope) => this.weekly.restore(from, id, scope));
    return this.runner.run(TEXTS.restore, steps, options);
  }

  add(day: DayTarget, input: NewSessionInput, options?: ActionOptions): Promise<ActionOutcome> {
    const request = this.weekly.add(day.date, input, day.phaseId);
    return this.single(TEXTS.add, this.once.send(['add', day.date, input], request), options);
  }

  /** For a dialog that has added a session itself: reloads the page's data and reports the success. */
  reportAdded(options?: ActionOptions): Promise<ActionOutcome> {
    return this.single(TEXTS.add, of(null), options);
  }

  /** Deletes sessions. A session with data files is kept: only its files are unlinked, and the report says so. */
  async delete(sessions: ScheduledSession[], options?: ActionOptions): Promise<ActionOutcome> {
    const plain = sessions.filter((session) => !hasFiles(session) && !isRace(session));
    const deletion = this.weekly
      .delete(
        plain.map(({ sessionId, date }) => ({
          fromSessionId: idToSend(sessionId, options),
          deleteType: 'session',
          fromDate: date,
        })),
      )
      .pipe(share());
    const steps = sessions.map((session): Step => {
      if (hasFiles(session)) {
        return { session, request: this.files.unlinkFile(session.sessionId), done: TEXTS.unlink.done };
      }
      if (isRace(session)) return { session, request: this.deletionOfRace(session) };
      return {
        session,
        request: deletion.pipe(catchError((failure) => resultOfItem(failure, plain.indexOf(session)))),
      };
    });
    const outcome = await this.runner.run(TEXTS.delete, steps, options);
    // Without the race, the whole season is planned differently, so all screens must read their data again.
    if (sessions.some(isRace)) this.freshness.tellChange();
    return outcome;
  }

  unlink(sessions: ScheduledSession[], options?: ActionOptions): Promise<ActionOutcome> {
    const steps = sessions.map((session) => ({ session, request: this.files.unlinkFile(session.sessionId) }));
    return this.runner.run(TEXTS.unlink, steps, options);
  }

  /** Replaces a session's prescription with one that the back end generates from the coach's choices. */
  replace(session: ScheduledSession, update: SessionPatch, options?: ActionOptions): Promise<ActionOutcome> {
    return this.single(TEXTS.replace, this.weekly.updateDayData(update, session.sessionId), options, session);
  }

  update(
    session: ScheduledSession,
    patch: SessionPatch,
    options?: ActionOptions & { point?: MapPoint | null },
  ): Promise<ActionOutcome> {
    const request = this.weekly.updateDayData(patch, session.sessionId, options?.point);
    return this.single(TEXTS.update, request, options, session);
  }

  /**
   * Uploads a file in two requests: the first only compares the file's discipline with the session's, the second stores
   * the file. If the disciplines differ, the member is asked in between whether to link the file anyway.
   */
  upload(session: ScheduledSession | null, file: File, options?: ActionOptions): Promise<ActionOutcome> {
    const send = (approved: boolean) =>
      this.files.uploadFile(session?.sessionType ?? null, session && Number(session.sessionId), file, approved);
    const [title, yes] = ['menuAction.areYouSure', 'menuAction.yesLinkIt'].map((key) => this.translate.instant(key));
    const storing = send(false).pipe(
      // The first request stores nothing. If its answer is lost, don't say that the file may have been stored.
      catchError((cause) => throwError(() => (isAnswerLost(cause) ? new Error('The file was not read') : cause))),
      map((answer) => this.questionAbout(answer)),
      switchMap(async (question) => !question || this.runner.ask(question, title, yes)),
      switchMap((mayStore) => (mayStore ? this.storing(file, send(true)) : EMPTY)),
    );
    const words = session ? TEXTS.upload : TEXTS.uploadUnlinked;
    return this.single(words, storing, { errorText: 'error.uploadingError', ...options }, session);
  }

  /** Uploads a file, which is then listed as unlinked on the day on which it was recorded. */
  uploadWithoutSession(file: File, options?: ActionOptions): Promise<ActionOutcome> {
    const storing = this.storing(file, this.files.uploadFileWithoutSession(file));
    return this.single(TEXTS.uploadUnlinked, storing, options);
  }

  // Actions on an unlinked file. Each of them removes the file from the day's list.

  createSessionFromFile(file: UnlinkedFile, options?: ActionOptions): Promise<ActionOutcome> {
    const request = this.files.createSessionFromFile(file.trainingsessionFileMetaId);
    return this.single(TEXTS.create, this.settling(file, request), options);
  }

  link(file: UnlinkedFile, sessionId: Id, options?: ActionOptions): Promise<ActionOutcome> {
    const request = this.files.link(file.trainingsessionFileMetaId, sessionId);
    return this.single(TEXTS.link, this.settling(file, request), options);
  }

  merge(file: UnlinkedFile, sessionId: Id, options?: ActionOptions): Promise<ActionOutcome> {
    const request = this.files.merge([file.trainingsessionFileMetaId], sessionId);
    return this.single(TEXTS.link, this.settling(file, request), options);
  }

  deleteUnlinkedFile(file: UnlinkedFile, options?: ActionOptions): Promise<ActionOutcome> {
    const request = this.files.deleteUnlinkedFile(file.trainingsessionFileMetaId);
    return this.single(TEXTS.deleteFile, this.settling(file, request), options);
  }

  /**
   * Saves the values that the member has changed. `before` has the values that the form first showed. The request must
   * contain the unchanged values too, so these are read again: they may have been changed on another device.
   */
  saveMetricValues(
    values: MetricValues,
    before: MetricValues,
    date: string,
    options?: ActionOptions,
  ): Promise<ActionOutcome> {
    const stored = this.metrics.getMetricsForDay(date).pipe(
      map((metrics) => metrics.filter(({ metricId }) => metricId in values)),
      map((metrics): MetricValues =>
        Object.fromEntries(metrics.map(({ metricId, selectedValue }) => [metricId, selectedValue ?? ''])),
      ),
    );
    const saving = saveEdits(stored, before, values, (all) => this.metrics.saveMetricValues(all, date));
    return this.single(TEXTS.metrics, saving, { report: 'none', ...options });
  }

  /** Asks the question with this message key. */
  confirm(questionKey: string): Promise<boolean> {
    return this.runner.ask(this.translate.instant(questionKey));
  }

  /**
   * Asks the member to confirm a deletion. Reloads the sessions first, since the athlete may have completed one in the
   * meantime; a second press during the reload is ignored. Returns the sessions to delete, or undefined if the member
   * cancels.
   */
  async confirmDelete(
    sessions: ScheduledSession[],
    questionKey = 'menuAction.areYouSureDelete',
  ): Promise<ScheduledSession[] | undefined> {
    const ids = sessions.map(({ sessionId }) => sessionId).join();
    if (this.aboutToAsk === ids) return undefined;
    this.aboutToAsk = ids;
    const reading = sessions.map((session) =>
      this.weekly.asOfNow(session).pipe(
        map((now) => ({ ...now, date: session.date })),
        timeout(LONGEST_READ_MS),
        catchError(() => of(session)),
      ),
    );
    const present = await firstValueFrom(forkJoin(reading)).finally(() => (this.aboutToAsk = undefined));
    if (!isAlike(present, sessions)) this.freshness.tellChange();
    const races = present.filter((session) => isRace(session) && !hasFiles(session));
    const done = present.filter((session) => isCompleted(session) && !hasFiles(session));
    const names = namesOf(done);
    const warning = names && ` ${this.translate.instant('menuAction.deletesCompletion', { names })}`;
    const question = races.length
      ? this.translate.instant('menuAction.deletesRace', { names: namesOf(present) })
      : this.translate.instant(questionKey);
    return (await this.runner.ask(question + warning)) ? present : undefined;
  }

  private deletionOfRace({ otherRaceId, date }: ScheduledSession): Observable<unknown> {
    const isGone = ({ sessions }: TrainingDay) =>
      !sessions.some((session) => sameId(session.otherRaceId, otherRaceId)) || undefined;
    const day = readDay(date);
    const look = () => (day ? this.weekly.getNextDate(day).pipe(map(isGone)) : of(undefined));
    return this.once.send<unknown>(['race', otherRaceId], this.planner.deleteRace({ raceId: otherRaceId! }), look);
  }

  private settling({ trainingsessionFileMetaId: id, dateTime }: UnlinkedFile, request: Observable<unknown>) {
    const day = readDay(dateTime);
    const isGone = ({ unlinkedFiles }: TrainingDay) =>
      !unlinkedFiles.some((file) => sameId(file.trainingsessionFileMetaId, id)) || undefined;
    const look = () => (day ? this.weekly.getNextDate(day).pipe(map(isGone)) : of(undefined));
    return this.once.send<unknown>(['file', id], request, look);
  }

  private storing({ name, size }: File, request: Observable<unknown>): Observable<unknown> {
    return this.once.send(['upload', name, size], request);
  }

  private single(
    actionTexts: ActionTexts,
    request: Observable<unknown>,
    options?: ActionOptions,
    session?: ScheduledSession | null,
  ): Promise<ActionOutcome> {
    return this.runner.run(actionTexts, [{ request, session: session ?? undefined }], options);
  }

  private questionAbout({ header, body }: FileUploadAnswer): string | undefined {
    if (header.accessToken === 'newToken') return undefined;
    if (!body.sessionType || !body.sessionTypeInFile) throw new Error('The answer does not name both disciplines');
    if (body.sessionType.toLowerCase() === body.sessionTypeInFile.toLowerCase()) return undefined;
    const [session, file] = [body.sessionType, body.sessionTypeInFile].map((sessionType) =>
      this.translate.instant(`sessionType.${disciplineOf({ sessionType })}`).toUpperCase(),
    );
    return this.translate.instant('menuAction.linkOtherDiscipline', { file, session });
  }
}

const namesOf = (sessions: ScheduledSession[]) => sessions.map(({ sessionZoneLabel }) => sessionZoneLabel).join(', ');

/** Returns a session's id in the form in which it is sent. A race may have no id, which becomes an empty string. */
const idToSend = (id: Id | null | undefined, options?: ActionOptions): Id =>
  options?.idsAsGiven || !id ? (id ?? '') : Number(id);

function stepsFor(
  target: ActionTarget,
  options: ActionOptions | undefined,
  send: (fromDate: string, id: Id | undefined, scope: ScheduleScope) => Observable<unknown>,
): Step[] {
  if (!Array.isArray(target)) return [{ request: send(monthFirst(target.date), target.phaseId, 'day') }];
  return target.map((session) => ({
    session,
    request: send(session.date, idToSend(session.sessionId, options), 'session'),
  }));
}

/**
 * Returns the result for the session at `index` after a request to delete several sessions has failed. This session may
 * still have been deleted: the back end may have refused only some of the others.
 */
function resultOfItem(failure: unknown, index: number): Observable<unknown> {
  const { header, body } = failure as Partial<ServiceEnvelope<ScheduleDeleteResult[] | undefined>>;
  const result = header?.status === 'success' ? body?.response?.[index] : undefined;
  if (!result) return throwError(() => failure);
  return result.errorCode ? throwError(() => ({ header, body: { ...body, response: result } })) : of(result);
}
