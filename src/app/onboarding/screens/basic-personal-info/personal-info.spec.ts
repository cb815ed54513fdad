import { NO_ADDRESS } from '../../widgets/personal-details/home-address';
import { type PersonalInfo, personalInfoFrom, recordOf } from './personal-info';

it('gives back all that was entered when the page is opened again', () => {
  const info: PersonalInfo = {
    firstName: 'Kim',
    lastName: 'Lee',
    gender: 'f',
    address: { ...NO_ADDRESS, location: { text: 'Austin, TX', place: null } },
    units: 'standard',
    dob: '1990-07-04',
    height: 67,
    weight: 140,
  };
  expect(personalInfoFrom(recordOf(info), {})).toEqual(info);
});
