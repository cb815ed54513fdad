import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { HeadStart, headStartInterceptor } from './head-start';

function sendAhead() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([headStartInterceptor])), provideHttpClientTesting()],
  });
  const client = TestBed.inject(HttpClient);
  const http = TestBed.inject(HttpTestingController);
  TestBed.inject(HeadStart).send([client.get('/day')]);
  return { client, http, early: http.expectOne('/day'), read: () => firstValueFrom(client.get('/day')) };
}

it('hands a failure to the first reader alone, so that a second try asks anew', async () => {
  const { http, early, read } = sendAhead();
  early.flush(null, { status: 500, statusText: 'Down' });
  await expect(read()).rejects.toMatchObject({ status: 500 });

  const again = read();
  http.expectOne('/day').flush('fresh');
  expect(await again).toBe('fresh');
});

it('drops an early answer when something is written', async () => {
  const { client, http, early, read } = sendAhead();
  early.flush('stale');
  client.post('/move', {}).subscribe();

  const day = read();
  http.expectOne('/day').flush('fresh');
  expect(await day).toBe('fresh');
});
