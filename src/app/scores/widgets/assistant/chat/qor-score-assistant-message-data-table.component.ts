import { Component, computed, input, output } from '@angular/core';
import { AvatarComponent } from '#library/picture/avatar.component';
import { AnimatedToolTipComponent, type AnimatedToolTipConfig } from '#library/tips/animated-tool-tip.component';
import type { AssistantControl, StepReport } from '../assistant-control';
import { DynamicComponentLoaderComponent } from './dynamic-component-loader.component';
import { QorrieAnimatedSvgComponent } from './qorrie-animated-svg.component';

/**
 * The rows of the chat. They are all in one list, although the latest are emphasised: a row that moved to another list
 * would be rendered again, lose the focus, and be read out again by a screen reader.
 */
@Component({
  selector: 'app-qor-score-assistant-message-data-table',
  imports: [AnimatedToolTipComponent, AvatarComponent, DynamicComponentLoaderComponent, QorrieAnimatedSvgComponent],
  template: `
    @for (row of rows(); track row.step.uniqueName) {
      @let step = row.step;
      <div class="turn" [class.is-current]="row.isImportant">
        @if (step.speechIndicatorType === 'QORRIE_CHAT') {
          <lib-qorrie-animated-svg [runAnimation]="runQorrieAnimation()" />
        }
        <div
          #bubble
          class="message"
          [id]="step.uniqueName"
          [class.is-new]="step.uniqueName === currentStepUniqueId()"
          [attr.role]="row.question ? 'group' : null"
          [attr.tabindex]="row.question ? -1 : null"
          [attr.aria-labelledby]="row.question"
        >
          @switch (step.componentType) {
            @case ('MESSAGE') {
              <p [id]="row.textId" [innerHTML]="step.text"></p>
            }
            @case ('MESSAGE_WITH_HELP') {
              <lib-animated-tool-tip [config]="tipOf(step)">
                <p [id]="row.textId" [innerHTML]="step.text"></p>
              </lib-animated-tool-tip>
            }
            @default {
              <lib-dynamic-component-loader [control]="step" (valueSelected)="relay($event, bubble)" />
            }
          }
        </div>
        @if (step.speechIndicatorType === 'USER_CHAT') {
          <lib-avatar [person]="{}" [picture]="profileImage()" />
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .message {
      outline: 0;
      overflow-wrap: break-word;
    }
    .is-new {
      animation: appear 0.25s ease-in-out;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
})
export class QorScoreAssistantMessageDataTableComponent {
  readonly controls = input<readonly AssistantControl[]>([]);
  readonly currentStepUniqueId = input<string>();
  readonly importantMessageUniqueId = input<string>();
  readonly profileImage = input<string | undefined>('');
  readonly runQorrieAnimation = input(true);
  readonly valueSelected = output<StepReport>();

  protected readonly rows = computed(() => {
    const steps = this.controls();
    const important = steps.findIndex(({ uniqueName }) => uniqueName === this.importantMessageUniqueId());
    return steps.map((step, index) => ({
      step,
      textId: `${step.uniqueName}-text`,
      isImportant: important >= 0 && index >= important,
      /** The id of the question's text, if this row has the buttons that answer it. */
      question: step.waitForUserResponseOrApiResponse ? `${steps[index - 1]?.uniqueName}-text` : null,
    }));
  });

  protected tipOf({ inputs }: AssistantControl): AnimatedToolTipConfig {
    return inputs as AnimatedToolTipConfig;
  }

  /** Emits the report. Focuses the bubble first, since the pressed button will be disabled and lose the focus. */
  protected relay(report: StepReport, bubble: HTMLElement): void {
    bubble.focus({ preventScroll: true });
    this.valueSelected.emit(report);
  }
}
