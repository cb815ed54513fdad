import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { FeatureToggle } from '#core/profile/feature-toggle.records';
import { answer, refusal, setUp } from '#core/testing';
import { IsFeatureToggledDirective } from './is-feature-toggled.directive';

@Component({ imports: [IsFeatureToggledDirective], template: '<p *isFeatureToggled="name()">Feature</p>' })
class Host {
  readonly name = signal<FeatureToggle | ''>('');
}

it('shows its element only while the toggle of the present name is on', async () => {
  const { http } = setUp();
  const fixture = TestBed.createComponent(Host);
  async function textAfter(name: FeatureToggle | '', reply?: object) {
    fixture.componentInstance.name.set(name);
    TestBed.tick();
    expect(fixture.nativeElement.textContent).toBe('');
    if (reply) http.expectOne(({ url }) => url.endsWith(name)).flush(reply);
    await fixture.whenStable();
    return fixture.nativeElement.textContent;
  }

  expect(await textAfter('ZWIFT-CONNECTION', answer(true))).toBe('Feature');
  expect(await textAfter('COROS-CONNECTION', answer(false))).toBe('');
  expect(await textAfter('COROS-AUTO-PUSH', refusal('No'))).toBe('');
  expect(await textAfter('ZWIFT-CONNECTION', answer(true))).toBe('Feature');
  expect(await textAfter('')).toBe('');
});
