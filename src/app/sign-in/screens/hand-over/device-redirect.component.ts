import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NoticePageComponent } from '#library/notice-page/notice-page.component';

@Component({
  selector: 'app-device-redirect',
  imports: [NoticePageComponent, TranslatePipe],
  template: `<app-notice-page icon="circle-check" [heading]="'deviceRedirect.complete' | translate" />`,
})
export class DeviceRedirectComponent {}
