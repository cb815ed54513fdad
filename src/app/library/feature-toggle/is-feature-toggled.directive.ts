import { computed, Directive, effect, inject, input, TemplateRef, untracked, ViewContainerRef } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import type { FeatureToggle } from '#core/profile/feature-toggle.records';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';

/** Renders an element only once its feature toggle is known to be on: `*isFeatureToggled="'ZWIFT-CONNECTION'"`. */
@Directive({ selector: '[isFeatureToggled]' })
export class IsFeatureToggledDirective {
  private readonly toggles = inject(FeatureToggleService);

  readonly isFeatureToggled = input.required<FeatureToggle | '' | null | undefined>();

  private readonly answer = rxResource({
    params: () => this.isFeatureToggled() || undefined,
    stream: ({ params }) => this.toggles.isFeatureToggled(params),
  });
  private readonly isOn = computed(() => !!this.answer.value());

  constructor() {
    const container = inject(ViewContainerRef);
    const template = inject(TemplateRef);
    effect(() => (this.isOn() ? untracked(() => container.createEmbeddedView(template)) : container.clear()));
  }
}
