import { TestBed } from '@angular/core/testing';
import { moduleData } from '../module-data';
import { browserWindow } from '../platform/browser-window';
import { ATHLETE, setUp } from '../testing';
import { SisterAppService } from './sister-app.service';

afterEach(() => vi.restoreAllMocks());

it('leaves the acting behind on the way back to a portal, and the token out of a plain link', () => {
  const useValue = { runQorUrl: 'https://run.test', vantrixURL: 'https://race.test' };
  const { auth } = setUp({ provide: moduleData, useValue });
  auth.enterCoachRunAs(ATHLETE, 'proxy', 'athlete');
  const load = vi.spyOn(browserWindow, 'load').mockReturnValue();
  const open = vi.spyOn(browserWindow, 'open').mockImplementation(vi.fn());

  TestBed.inject(SisterAppService).returnToPortal('RunQor', 'coach');
  TestBed.inject(SisterAppService).openPage('Vantrix', '/race-plan/4');
  TestBed.inject(SisterAppService).open('Vantrix', '/');
  expect(load).toHaveBeenCalledWith('https://run.test/auth-redirect?accesstoken=proxy&targetUrl=coach');
  expect(open).toHaveBeenCalledWith('https://race.test/race-plan/4', '_blank');
  const handOver = 'https://race.test/auth-redirect?accesstoken=proxy&targetUrl=%2F&CoachRunAs=12';
  expect(open).toHaveBeenCalledWith(handOver, '_blank');
});
