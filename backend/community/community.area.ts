import { accountOf } from '../account/members.ts';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import type { Table } from '../kit/store.ts';
import { MAILS } from '../sign-in/allowances.ts';

const PATH = '/athletesvcs/social/circle';

interface Invitation {
  memberId: number;
  sentAt: string;
}

const invitations: Table<Invitation> = { name: 'community-invitations', id: (invitation) => invitation.memberId };

export const communityArea: Area = {
  name: 'community',

  routes(router, context) {
    const { store } = context;
    const tries = router.limit(MAILS);

    function statusOf(memberId: number) {
      const sentAt = store.get(invitations, memberId)?.sentAt;
      return success({ invited: !!sentAt, sentAt });
    }

    // Either request sends an invitation if the member has none yet, or if the body contains `resend`.
    for (const occasion of ['onboard', 'single']) {
      router.athlete('POST', `${PATH}/invite/${occasion}`, {
        prepare: ({ caller, request }) => tries.count(request, String(caller.id)),
        handle({ caller, body }) {
          if (body['resend'] === true || !store.get(invitations, caller.id)) {
            store.put(invitations, { memberId: caller.id, sentAt: context.now().toISOString() });
            context.sendMail({
              to: accountOf(store, caller.id).email,
              subject: 'Join the Korvid Community',
              text: 'You are invited to the Korvid Community Hub.',
            });
          }
          return statusOf(caller.id);
        },
      });
    }

    router.athlete('GET', `${PATH}/invitation-status/:memberId`, ({ caller }) => statusOf(caller.id));
  },
};
