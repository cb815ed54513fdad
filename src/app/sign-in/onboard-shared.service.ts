import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { AssessedDiscipline, MostRecentAssessment } from '#assessments/assessment.records';
import { ApiService } from '#core/http/api.service';
import { MemberSubject } from '#core/session/member-subject';
import type { BasicInformation, ChecklistStep, PhysicalAttributes } from './onboard-shared.records';
import { OnboardService } from './onboard.service';
import type { PerformanceRecord } from './onboarding.records';

const ONBOARD = '/athletesvcs/onboard/user';

/**
 * Connects the onboarding checklist with its dialogs and panels, and sends the requests of those dialogs. Subscribers
 * get only events that are emitted after they subscribe.
 */
@Service()
export class OnboardSharedService {
  private readonly api = inject(ApiService);
  private readonly onboard = inject(OnboardService);

  private readonly sectionComplete = new MemberSubject<string>();
  private readonly onboardingStatus = new MemberSubject<{ currentStep: ChecklistStep | null }>();
  private readonly startFromCard = new MemberSubject<string>();
  private readonly registrationResult = new MemberSubject<boolean>();
  private readonly allModalsShown = new MemberSubject<void>();

  completeSection(key: string): void {
    this.sectionComplete.next(key);
  }

  getSectionComplete(): Observable<string> {
    return this.sectionComplete.asObservable();
  }

  onChangeOnboardingStatus(currentStep: ChecklistStep | null): void {
    this.onboardingStatus.next({ currentStep });
  }

  getOnChangeOnboardingStatus(): Observable<{ currentStep: ChecklistStep | null }> {
    return this.onboardingStatus.asObservable();
  }

  initiateStepFromOnBoardCard(key: string): void {
    this.startFromCard.next(key);
  }

  getInitiateStepFromOnBoardCard(): Observable<string> {
    return this.startFromCard.asObservable();
  }

  completeRegistrationAPI(hasSucceeded: boolean): void {
    this.registrationResult.next(hasSucceeded);
  }

  getRegistrationCompleteAPI(): Observable<boolean> {
    return this.registrationResult.asObservable();
  }

  registrationProgressAllModalsShown(): void {
    this.allModalsShown.next();
  }

  getRegistrationProgressAllModalsShownSubject(): Observable<void> {
    return this.allModalsShown.asObservable();
  }

  saveSwim(record: PerformanceRecord<'swim'>): Observable<unknown> {
    return this.onboard.saveSwim(record);
  }

  saveBike(record: PerformanceRecord<'bike'>): Observable<unknown> {
    return this.onboard.saveBike(record);
  }

  saveRun(record: PerformanceRecord<'run'>): Observable<unknown> {
    return this.onboard.saveRun(record);
  }

  getMostRecentAssess(discipline: AssessedDiscipline): Observable<MostRecentAssessment> {
    return this.api
      .read<MostRecentAssessment | ''>(`/athletesvcs/athlete/assess/most-recent/${discipline}`)
      .pipe(map((newest) => newest || null));
  }

  saveBasicInformation(record: BasicInformation): Observable<unknown> {
    return this.api.sendEnvelope(`${ONBOARD}/save-basic-info`, record, { signedFor: 'member' });
  }

  savePhysicalAttributes(record: PhysicalAttributes): Observable<unknown> {
    return this.api.sendEnvelope(`${ONBOARD}/save-physical-attributes`, record, { signedFor: 'member' });
  }
}
