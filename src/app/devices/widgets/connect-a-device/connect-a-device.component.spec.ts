import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { DialogLoader } from '#core/dialogs/dialog-loader';
import { browserWindow } from '#core/platform/browser-window';
import type { AthleteProfile } from '#core/profile/profile.records';
import { answer, setUp } from '#core/testing';
import { openConnectADevice } from './open-connect-a-device';

const connection = (name: string) => ({ vendor: { id: 1, name }, devices: [] });
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const names = (selector: string) => all(`${selector} b`).map(({ textContent }) => textContent);

async function settle() {
  await new Promise((resolve) => setTimeout(resolve));
  TestBed.tick();
}

async function press(text: string) {
  all('button')
    .find(({ textContent }) => textContent.includes(text))!
    .click();
  await settle();
}

async function open(address: string, profile: Partial<AthleteProfile> = {}, isCorosOn = false) {
  const { http, signInAthlete, session } = setUp();
  signInAthlete(profile);
  await TestBed.inject(Router).navigateByUrl(address);
  const onChange = vi.fn();
  const dialog = await openConnectADevice(TestBed.inject(DialogLoader), onChange);
  const request = (end: string) => http.expectOne(({ url }) => url.endsWith(end));
  const reply = async (end: string, body: object) => {
    request(end).flush(body);
    await settle();
  };
  await reply('COROS-CONNECTION', answer(isCorosOn));
  await reply('device/devices', answer([connection('trainer_road')]));
  return { dialog, session, onChange, request, reply };
}

describe('the dialog to connect a device', () => {
  afterEach(() => vi.restoreAllMocks());

  it("starts a runner's exchange with that edition's state, to return to the page", async () => {
    const load = vi.spyOn(browserWindow, 'load').mockReturnValue();
    const { reply } = await open('/onboard/landing-page?day=1', { memberSource: 'RUNQOR' }, true);
    expect(names('.choice')).toHaveLength(12);
    await press('Strava');
    await press('Connect Device');
    await reply('requestToken/4', { stravaUrl: 'https://platform.test', client_id: 'c' });
    expect(Object.fromEntries(new URL(load.mock.calls[0]![0]).searchParams)).toMatchObject({
      state: 'stravaAddRunQorOnboard',
      redirect_uri: `${location.origin}/onboard/landing-page`,
    });
  });

  it('explains a partner app, keeps the choice on the way back, and notices the connection', async () => {
    const { reply, onChange } = await open('/');
    expect([names('.choice').length, names('.connected')]).toEqual([14, ['TrainerRoad']]);
    await press('ROUVY');
    await press('Connect Device');
    expect(document.body.textContent).toContain("You'll be redirected to ROUVY");
    await press('Go back');
    expect(names('.selected')).toEqual(['ROUVY']);

    window.dispatchEvent(new Event('focus'));
    await reply('device/devices', answer([connection('trainer_road'), connection('ROUVY')]));
    expect([names('.selected'), names('.connected')]).toEqual([[], ['ROUVY', 'TrainerRoad']]);
    expect(onChange).toHaveBeenCalledOnce();
  });

  it('completes a return, offers the disciplines that the platform records, and tells its opener', async () => {
    const { session, request, reply, onChange } = await open('/page?code=c&state=fitbitAddKorvidOnboard&day=1');
    session.setItem('codeVerifier', 'kept');
    await press('Confirm');
    const adding = request('addDevice');
    expect(adding.request.body.body).toMatchObject({ deviceId: 17, code: 'c', codeVerifier: 'kept' });
    const defaultDevices = ['BIKE', 'RUN'].map((segmentType) => ({ segmentType, vendorName: 'Garmin' }));
    adding.flush(
      answer({ msg: 'Done', code: '200', defaultDevicesExisted: true, newlyGeneratedId: 7, defaultDevices }),
    );
    await settle();

    expect([TestBed.inject(Router).url, onChange.mock.calls.length]).toEqual(['/page?day=1', 1]);
    expect(names('.check')).toEqual(['Run', 'Run']);
    all('.check input')[0]!.click();
    await press('Confirm');
    const saving = request('member-device-preferences');
    expect(saving.request.body.segmentDevices).toEqual([{ deviceId: 7, segmentType: 'RUN' }]);
    await reply('device/devices', answer(null));
    expect(names('.connected')).toEqual([]);
  });

  it('keeps a return whose result is an error, and takes that dialog along when it closes', async () => {
    const { dialog, reply } = await open('/page?code=c&state=polarAddOnboard');
    await press('Confirm');
    await reply('addDevice', answer({ code: 409, msg: 'Taken.' }));
    expect([all('app-message-modal p')[0]?.textContent, TestBed.inject(Router).url]).toEqual([
      'Taken.',
      '/page?code=c&state=polarAddOnboard',
    ]);
    dialog!.hide();
    expect(all('app-message-modal')).toEqual([]);
  });
});
