import { expect, it } from 'vitest';
import { aSession } from '#schedule/testing';
import { SessionDraft } from './session-draft';

it('leaves in place what another coach has written meanwhile, except in the texts that were touched here', () => {
  const stored = aSession({
    sessionDetail: { warmUp: 'Jog', mainSet: '4 ×', coolDown: 'Walk' },
    sessionNotes: [{ title: 'Coach Notes', content: 'Old' }],
  });
  const draft = new SessionDraft();
  draft.fillInitialValues({ date: stored.date });
  draft.convertFrom(stored);
  draft.change({ plannedTotal: 4500 });
  draft.write('warmUp', 'Mine');
  const shown = draft.original()!.sessionDetailData;
  draft.change({ sessionDetailData: { ...shown, warmUp: 'Mine', mainSet: '6 ×', coolDown: 'Walk on' } });
  draft.change({ sessionNotes: [{ content: 'Old' }] });

  const now = {
    ...stored,
    sessionDetail: { warmUp: 'Theirs', mainSet: 'Theirs', coolDown: 'Walk' },
    sessionNotes: [{ title: 'Coach Notes', content: 'Theirs' }],
  };
  expect(draft.getPartialUpdateSessionModel(now)).toMatchObject({
    plannedTotal: 4500,
    customNotes: 'Theirs',
    sessionDetail: { warmUp: 'Mine', mainSet: 'Theirs', coolDown: 'Walk on' },
  });
});
