import { TestBed } from '@angular/core/testing';
import { DialogService } from '#core/dialogs/dialog.service';
import { setUp } from '#core/testing';
import { QorScoresEducationModalComponent } from './qor-scores-education-modal.component';

function open(isKorvid: boolean) {
  setUp();
  TestBed.inject(DialogService).open(QorScoresEducationModalComponent, { inputs: { isKorvid }, animated: false });
  TestBed.tick();
  const dialog = document.querySelector('lib-qor-scores-education-modal')!;
  const textsOf = (selector: string) => [...dialog.querySelectorAll(selector)].map((found) => found.textContent.trim());
  return {
    dialog,
    textsOf,
    /** Presses a button, and returns the title and the ring of the slide that is visible afterwards. */
    press(selector: string) {
      dialog.querySelector<HTMLElement>(selector)!.click();
      TestBed.tick();
      const ring = dialog.querySelector('circle')?.getAttribute('stroke-dasharray');
      return [...textsOf('.slides > :not([style*=hidden]) h2'), ring];
    },
  };
}

it('goes back by one slide, but from the last to the first', () => {
  const { press, textsOf } = open(true);
  expect([textsOf('.ring'), textsOf('i')]).toEqual([['44', '67', '58'], ['(otherwise referred to as FTP)']]);
  expect(['.btn-primary', '.back', '.btn-primary', '.btn-primary', '.back'].map(press)).toEqual([
    ['Equalized Scores', '55 27'],
    ['The Korvid Qor Score', '27 55'],
    ['Equalized Scores', '55 27'],
    ['Discipline Comparison', '82 0'],
    ['The Korvid Qor Score', '27 55'],
  ]);
});

it("shows the running app's slides with the run score alone, and closes after the last", () => {
  const { dialog, press, textsOf } = open(false);
  expect(textsOf('.ring')).toEqual(['58']);
  expect(dialog.textContent).not.toContain('qorScoresEducation');
  press('.btn-primary');
  expect(press('.btn-primary')[0]).toBe('Threshold Improvement');
  expect(textsOf('.btn-primary')).toEqual(['Let’s Get Started!']);
  press('.btn-primary');
  expect(dialog.isConnected).toBe(false);
});
