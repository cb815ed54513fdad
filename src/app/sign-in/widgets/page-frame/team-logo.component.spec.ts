import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { TeamLogoComponent } from './team-logo.component';

it.each([
  [{ team: 'brisel', isTeam: true, header: 'Send us your password' }, undefined, 'Welcome to Training with Brisel'],
  [{ team: 'unknown', isTeam: true, header: 'Send us your password' }, 'anything', 'Korvid'],
  [{ team: 'thalor', isTeam: false }, 'solvane', 'solvane'],
])('shows only known teams and editions: %o, %s', (settings, edition, shown) => {
  setUp();
  const fixture = TestBed.createComponent(TeamLogoComponent);
  fixture.componentRef.setInput('specialCoachSettings', settings);
  fixture.componentRef.setInput('logoEditionType', edition);
  fixture.detectChanges();
  expect(fixture.nativeElement.textContent).toContain(shown);
  expect(fixture.nativeElement.textContent).not.toMatch(/password|anything/);
});
