import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { setUp } from '#core/testing';
import { FlowStepWizardBase } from './flow-step-wizard-base';
import type { WizardStep } from './wizard-step';

const step = (componentName: string, more?: Partial<WizardStep>) => ({ componentName, show: true, ...more });
const STEPS = [
  step('day'),
  step('list', { steps: [step('own', { show: false, stepProgressBarDetails: { label: 'Own' } })] }),
  step('priority'),
  step('confirm', { isConfirmStep: true }),
];

@Component({ template: '' })
class Flow extends FlowStepWizardBase<object> {
  constructor() {
    super();
    this.start(STEPS, { memberId: 12 });
  }
}

function open(isEdit = false) {
  setUp();
  const { componentInstance: flow, componentRef } = TestBed.createComponent(Flow);
  componentRef.setInput('isEdit', isEdit);
  return { flow, shown: () => [flow.currentStep()?.componentName, flow.inputs.wizardStepState()] };
}

const on = (day: number) => ({ when: [new Date(2026, 4, day)] });

it.each([
  ['an equal result brings the next step back', 1, true, { ...on(1), race: 7 }],
  ['a changed result restarts the next step', 2, true, on(2)],
  ['without the option, the draft wins over a changed result', 2, false, { ...on(1), race: 7 }],
])('%s', (_, day, clearNextStepValuesOnCurrentStepStateChanges, state) => {
  const { flow, shown } = open();
  flow.onNext(on(1));
  flow.onNext({ ...on(1), race: 7 });
  for (let times = 0; times < 3; times++) flow.onBack();
  expect(shown()).toEqual(['day', on(1)]);

  flow.onNext(on(day), { clearNextStepValuesOnCurrentStepStateChanges });
  expect(shown()).toEqual(['list', state]);
});

it('shares the latest state in edit mode, and reads no drafts', () => {
  const { flow, shown } = open(true);
  flow.onNext({ day: 1 });
  flow.saveDraftChanges({ draft: true });
  flow.onNext({ day: 1, race: 7 });
  flow.onBack();
  expect(shown()).toEqual(['list', { day: 1, race: 7 }]);
});

it('follows a branch, does not count the summary, stops there, and starts over', () => {
  const { flow, shown } = open();
  flow.resetFlowFromNextIndex(STEPS.slice(2));
  for (const count of [1, 2, 3]) flow.onNext({ count });
  expect(shown()).toEqual(['confirm', { count: 2 }]);
  expect([flow.currentStepIndexForProgressBar(), flow.loadTotalStepsForProgressBar()]).toEqual([1, 2]);

  flow.onStartOver();
  expect([...shown(), flow.localSteps().length]).toEqual(['day', { memberId: 12 }, 3]);
});

it('comes back to a sub-step with its hint, and leaves the given records alone', () => {
  const before = structuredClone(STEPS);
  const { flow, shown } = open();
  flow.onNext({});
  flow.activateStep({ componentName: 'own', state: { name: 'Lake Run' } });
  expect(shown()).toEqual(['own', { name: 'Lake Run' }]);
  flow.stepProgressBarOnHintChange({ hint: 'Too soon' });
  flow.onBack();
  flow.onNext({});
  expect(flow.currentStep()?.stepProgressBarDetails).toEqual({ label: 'Own', hint: 'Too soon' });

  flow.activateStep({ componentName: 'list', state: {} });
  expect([shown()[0], STEPS]).toEqual(['list', before]);
});
