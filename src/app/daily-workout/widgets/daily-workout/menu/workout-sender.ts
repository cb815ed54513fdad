import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { serverMessageOf } from '#core/http/failures';
import { TranslationService } from '#core/language/translation.service';
import { GeolocationService } from '#core/position/geolocation.service';
import { UserProfileService } from '#core/profile/user-profile.service';
import { garminAllows } from '#devices/device-permissions';
import type { ScheduledSession } from '#schedule/schedule.records';
import { SessionService } from '#schedule/session.service';
import type { WorkoutPushVendor } from '#schedule/workout-export.records';
import { buildSendWorkoutRequest } from './menu-rules';

/** Sends a workout to a device platform and reports the result, even if the menu has been closed meanwhile. */
@Service()
export class WorkoutSender {
  private readonly workouts = inject(SessionService);
  private readonly profiles = inject(UserProfileService);
  private readonly geolocation = inject(GeolocationService);
  private readonly messages = inject(MessagesService);
  private readonly translate = inject(TranslationService);
  private readonly router = inject(Router);

  private readonly busy = signal<WorkoutPushVendor[]>([]);

  isSending(vendor: WorkoutPushVendor): boolean {
    return this.busy().includes(vendor);
  }

  async sendSessionTo(session: ScheduledSession, vendor: WorkoutPushVendor): Promise<void> {
    if (this.isSending(vendor)) return;
    this.busy.update((vendors) => [...vendors, vendor]);
    try {
      if (vendor === 'GARMIN' && !(await this.isGarminTrainingEnabled())) return this.askToConnectGarmin();
      const request = buildSendWorkoutRequest(session, vendor, this.geolocation.lastKnownPosition());
      await firstValueFrom(this.workouts.pushWorkout(request));
      this.messages.defaultSuccessModalMessage(this.translate.instant('menuAction.sentSessionOnDevice'));
    } catch (failure) {
      const fallback = `${this.translate.instant('error.unableToPushSessionTo')} ${vendor}`;
      this.messages.defaultErrorModalMessage(serverMessageOf(failure) ?? fallback);
    } finally {
      this.busy.update((vendors) => vendors.filter((other) => other !== vendor));
    }
  }

  private async isGarminTrainingEnabled(): Promise<boolean> {
    return garminAllows(await firstValueFrom(this.profiles.getDevices()), 'WORKOUT_IMPORT');
  }

  private askToConnectGarmin(): void {
    const { modalRef } = this.messages.modalMessage({
      modalTitle: this.translate.instant('Information'),
      message: this.translate.instant('error.connectGarminMessage'),
      modalType: 'info',
      successBtnTxt: this.translate.instant('action.connect'),
      cancelBtnEnabled: true,
    });
    modalRef.instance.confirmation.subscribe((connects) => connects && void this.router.navigate(['/user/devices']));
  }
}
