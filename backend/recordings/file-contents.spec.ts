import { gunzipSync } from 'node:zlib';
import { expect, it } from 'vitest';
import { Store } from '../kit/store.ts';
import { keepUpload, legsOf } from './file-contents.ts';
import { readFile } from './reading/read-file.ts';
import { sampleFile } from './sample-file.ts';

it('keeps a recording zipped, and reads those that an older store holds as they were', () => {
  const store = new Store(':memory:');
  const upload = readFile(sampleFile('run').buffer);
  const file = keepUpload(store, 1, { ...upload, zipped: new Uint8Array() });
  expect(legsOf(store, file)).toEqual(upload.legs);

  const name = `recordings/${file.id}/legs`;
  store.putFile(name, gunzipSync(store.getFile(name)!));
  expect(legsOf(store, file)).toEqual(upload.legs);
});
