import { COACH_CONNECT_URL, MOBILE_BREAKPOINT, SLOW_WRITE_MS } from './constants/app-constants';
import { ONBOARD_GETTING_STARTED_ROUTE, ONBOARD_LANDING_ROUTE } from './constants/routes';
import { ConfirmationModalV2Component } from './dialogs/confirmation-modal-v2.component';
import { ConfirmationModalComponent, type ModalType } from './dialogs/confirmation-modal.component';
import type { DialogHandle, DialogService } from './dialogs/dialog.service';
import { serverMessageOf } from './http/failures';
import { TranslateHolder } from './language/translate-holder';
import { helpDesk } from './outside/help-desk';
import { browserWindow } from './platform/browser-window';
import { getWindowWidth } from './platform/platform';
import { isWeightInRange, WEIGHT_RANGES, YOUNGEST_AGE } from './profile/body-measures';
import type { AthleteProfile } from './profile/profile.records';
import { escapeHtml, trimTrailingSpacesAndPeriod } from './text';
import { ageOn, dayOf, toDate, today, weekOf } from './time/days';

export interface ModalMessageHandle {
  status: boolean;
  modalRef: DialogHandle<ConfirmationModalComponent>;
  modalService: DialogService;
  /** The text of the result: the general error until the caller puts its own done text here. */
  title: string;
}

/** A slow request no longer holds the member up: its result will tell how it ended. */
function offerToGoOn(progress: DialogHandle<ConfirmationModalComponent>, message: string): void {
  const offer = setTimeout(() => {
    const hint = escapeHtml(TranslateHolder.instant('saving.stillRunning'));
    progress.update({ message: `${message}<br>${hint}`, cancelBtnEnabled: true });
  }, SLOW_WRITE_MS);
  progress.hidden.subscribe(() => clearTimeout(offer));
}

const KEY_REQUESTS = /schedule\/dayDetails|schedule\/multiweek|season\/plans|coach\/coachAthletes/;

export const CommonUtils = {
  /** The progress-and-result dialog. The message is markup; a "loading" dialog stays until it is hidden. */
  modalMessage(
    modalTitle: string,
    message: string,
    modalType: ModalType,
    modalService: DialogService,
    successBtnTxt?: string,
    cancelBtnEnabled = false,
  ): ModalMessageHandle {
    const modalRef = modalService.open(ConfirmationModalComponent, {
      inputs: { modalTitle, message, modalType, successBtnTxt, cancelBtnEnabled },
      animated: false,
      ...(modalType === 'loading' && { backdrop: 'static', keyboard: false }),
    });
    if (modalType === 'loading') offerToGoOn(modalRef, message);
    return { status: true, modalRef, modalService, title: TranslateHolder.instant('error.somethingWrongTryAgain') };
  },

  /** The dialog for a failed request, as a rule with `serverMessageOf(failure)`. The message is plain text. */
  defaultErrorModalMessage(
    modalService: DialogService,
    message?: string,
    title?: string,
  ): DialogHandle<ConfirmationModalV2Component> {
    const dialog = modalService.open(ConfirmationModalV2Component, {
      inputs: {
        title: title || TranslateHolder.instant('lib.confirmationModalV2.defaultErrorTitle'),
        message:
          message && message !== 'DEFAULT_ERROR_MESSAGE'
            ? message
            : TranslateHolder.instant('lib.confirmationModalV2.defaultErrorMessage'),
      },
      panelClass: 'confirmation-modal-v2-dialog',
      animated: false,
    });
    dialog.instance.contactSupport.subscribe(CommonUtils.openSupport);
    return dialog;
  },

  defaultSuccessModalMessage(modalService: DialogService, message: string): DialogHandle<ConfirmationModalComponent> {
    const title = TranslateHolder.instant('success').toUpperCase();
    const button = TranslateHolder.instant('action.dismiss').toUpperCase();
    return CommonUtils.modalMessage(title, message, 'success', modalService, button).modalRef;
  },

  /** The server's messages as markup, one a line. */
  getErrorMessage: (failure: unknown): string =>
    escapeHtml(serverMessageOf(failure) ?? 'Error').replaceAll('\n', '<br/>'),

  /** Measured at the call; templates take `ViewportService`. */
  isMobile: (): boolean => getWindowWidth() < MOBILE_BREAKPOINT,

  /** The text of what is wrong, or nothing. Decimals do not count towards the range. */
  validateWieght(system: string, value: string | number | null | undefined, emptyMessage: string): string | undefined {
    if (!value) return emptyMessage;
    if (system !== 'standard' && system !== 'metric') return undefined;
    if (isWeightInRange(Math.trunc(Number(value)), system)) return undefined;
    const range = WEIGHT_RANGES[system];
    const lead = TranslateHolder.instant('profile.validationMsg.weightRangeValidationError');
    return `${lead} ${range.min} ${range.unit} & ${range.max} ${range.unit}`;
  },

  isAgeBelow16: (dateOfBirth: Date): boolean => ageOn(today(), dayOf(dateOfBirth)) < YOUNGEST_AGE,

  generateWeekFromDate: (date: Date): Date[] => weekOf(dayOf(date)).map(toDate),

  addDaysToDate(date: Date, days: number): Date {
    const moved = new Date(date);
    moved.setDate(moved.getDate() + days);
    return moved;
  },

  trimTrailingSpacesAndPeriod,

  toLowerCase: (text: string | null | undefined): string => text?.toLowerCase() ?? '',

  getAtleteAssignedCoachId: (profile?: Partial<AthleteProfile>): number => profile?.coach?.coachId ?? -1,

  /** Requests that are a good moment to look for a new version. */
  isKeyAPI: (url: string): boolean => KEY_REQUESTS.test(url),

  redirectToCoachConnect: (): void => browserWindow.open(COACH_CONNECT_URL),

  openSupport: (): void => helpDesk.open(),
};

export const getOnboardingRoute = (): string =>
  CommonUtils.isMobile() ? ONBOARD_LANDING_ROUTE : ONBOARD_GETTING_STARTED_ROUTE;

export const openCoachConnect = (): void => browserWindow.open(COACH_CONNECT_URL, '_system');
