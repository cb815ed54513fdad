import type { AddDeviceResult } from '#core/profile/account.records';
import type { SegmentType } from '#core/profile/profile.records';
import { canBeSource, SEGMENTS, vendorNamed, ZWIFT_TOGGLE } from '#devices/vendors';
import { accountOf, athleteOf, updateProfile } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { requireInPerson } from '../kit/caller.ts';
import { choiceIn, fieldsOf, numberIn } from '../kit/fields.ts';
import { languageOf } from '../kit/language.ts';
import type { Table } from '../kit/store.ts';
import { connect, disconnect } from './connecting.ts';
import { consentPageRoutes } from './consent-page.ts';
import { beginExchange, endExchange } from './exchanges.ts';
import { partnerPageRoutes } from './partner-page.ts';

const DEVICE = '/athletesvcs/athlete/device';
const PRIMARY = '/athletesvcs/athlete/member-device-preferences';

const CONNECTED = {
  en: (name: string) => `${name} is connected.`,
  es: (name: string) => `${name} está conectado.`,
  de: (name: string) => `${name} ist verbunden.`,
};

const primaryChoices: Table<{ athleteId: number } & Partial<Record<SegmentType, number>>> = {
  name: 'primary-devices',
  id: (choice) => choice.athleteId,
};

export const devicesArea: Area = {
  name: 'devices',

  routes(router, context) {
    const { store } = context;
    consentPageRoutes(router, context);
    partnerPageRoutes(router, context);

    function devicesOf(athleteId: number) {
      const { connections } = athleteOf(store, athleteId);
      return connections.flatMap(({ vendor, devices }) => devices.map(({ id }) => ({ id, vendorName: vendor.name })));
    }

    function sourcesOf(athleteId: number, segment: SegmentType) {
      const isZwiftOn = !accountOf(store, athleteId).featuresOff.includes(ZWIFT_TOGGLE);
      return devicesOf(athleteId).filter(({ vendorName }) => canBeSource(vendorNamed(vendorName), segment, isZwiftOn));
    }

    /**
     * Returns the device that the athlete has chosen for a discipline. If none was chosen, or if it is no longer
     * connected, returns the first connected device that records this discipline.
     */
    function primaryOf(athleteId: number, segment: SegmentType) {
      const devices = sourcesOf(athleteId, segment);
      return devices.find(({ id }) => id === store.get(primaryChoices, athleteId)?.[segment]) ?? devices[0];
    }

    function choosePrimary(athleteId: number, segment: SegmentType, deviceId: number): void {
      if (!devicesOf(athleteId).some(({ id }) => id === deviceId)) refuse('This device is not connected.', 404);
      if (!sourcesOf(athleteId, segment).some(({ id }) => id === deviceId))
        refuse('This device does not record this discipline.');
      store.put(primaryChoices, { ...store.get(primaryChoices, athleteId), athleteId, [segment]: deviceId });
    }

    router.athlete('POST', `${DEVICE}/devices`, ({ caller }) => success(athleteOf(store, caller.id).connections));

    router.athlete('GET', `${DEVICE}/requestToken/:vendorId`, ({ caller, params }) =>
      beginExchange(context, caller.id, numberIn(params, 'vendorId')),
    );

    router.athlete('POST', `${DEVICE}/addDevice`, ({ caller, body, request }) => {
      const language = languageOf(request);
      const { vendor, permissions } = endExchange(context, caller.id, body, language);
      disconnect(store, caller.id, vendor.exchange!.id);
      const defaultDevices = SEGMENTS.flatMap((segmentType) => {
        const primary = primaryOf(caller.id, segmentType);
        return primary ? [{ segmentType, vendorName: primary.vendorName }] : [];
      });
      const connection = connect(context, caller.id, vendor.key, permissions);
      return success<AddDeviceResult>({
        msg: CONNECTED[language](vendor.name),
        newlyGeneratedId: connection.devices[0]?.id,
        defaultDevicesExisted: defaultDevices.length > 0,
        defaultDevices,
      });
    });

    router.athlete('POST', `${DEVICE}/disconnect`, ({ caller, body }) => {
      if (!disconnect(store, caller.id, numberIn(body, 'vendorId'))) refuse('This platform is not connected.', 404);
      return success({});
    });

    router.athlete('POST', `${DEVICE}/devicesCheck`, ({ caller }) => {
      updateProfile(store, caller.id, { athleteDoNotHaveDevice: true });
      return success({});
    });

    router.athlete('POST', `${DEVICE}/allowOrNotHealthDevices`, ({ caller, body }) => {
      requireInPerson(caller, 'decide about health data');
      updateProfile(store, caller.id, { allowHealthData: choiceIn(body, 'healthFlag', [0, 1]) });
      return success({});
    });

    router.athlete('GET', `${PRIMARY}/:discipline`, ({ caller, params }) => {
      const segment = SEGMENTS.find((name) => name === params['discipline']);
      return segment ? { [segment]: primaryOf(caller.id, segment)?.id } : {};
    });

    router.athlete('POST', `${PRIMARY}/:discipline`, ({ caller, params, query }) => {
      choosePrimary(caller.id, choiceIn(params, 'discipline', SEGMENTS), numberIn(query, 'defaultDeviceId'));
      return success({});
    });

    router.athlete('POST', PRIMARY, ({ caller, body: { segmentDevices } }) => {
      const entries = Array.isArray(segmentDevices)
        ? segmentDevices.map(fieldsOf)
        : refuse('"segmentDevices" is missing.');
      for (const entry of entries)
        choosePrimary(caller.id, choiceIn(entry, 'segmentType', SEGMENTS), numberIn(entry, 'deviceId'));
      return success({});
    });
  },
};
