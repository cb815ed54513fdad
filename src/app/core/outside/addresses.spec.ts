import { environment } from '#environment';
import { safeTarget } from './addresses';

beforeEach(() => (environment.TRUSTED_HOSTS = 'connect.partner.example'));
afterEach(() => (environment.TRUSTED_HOSTS = ''));

it.each([
  ['/swimform?a=1', '/swimform?a=1'],
  ['coach/coachAthletes', '/coach/coachAthletes'],
  ['https://connect.partner.example/allow', 'https://connect.partner.example/allow'],
  ['http://connect.partner.example/allow', '/'],
  ['https://connect.partner.example.evil.example/', '/'],
  ['https://connect.partner.example@evil.example/', '/'],
  ['//evil.example', '/'],
  ['/\\evil.example', '/'],
  ['/.//evil.example', '/'],
  ['javascript:alert(1)', '/'],
  [null, '/'],
])('lets %s lead to %s', (address, target) => expect(safeTarget(address)).toBe(target));
