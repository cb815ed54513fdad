import { environment } from '#environment';
import { serverMessageOf } from '../http/failures';
import { TranslateHolder } from '../language/translate-holder';
import type { IdVerificationToken } from '../profile/account.records';
import { escapeHtml } from '../text';
import { today } from '../time/days';

// Like a provider's script, this module builds plain elements and sends its own request.

const text = (key: string) => escapeHtml(TranslateHolder.instant(key));

const field = (label: string, attributes: string) =>
  `<label class="field"><b>${text(label)}</b><span class="input"><input required ${attributes}></span></label>`;

const markup = () => `
  <p class="notice is-warning">${text('outside.identity.standIn')}</p>
  <div class="split can-wrap">
    ${field('outside.identity.name', 'name="name" maxlength="100" autocomplete="name"')}
    ${field('profile.dateOfBirth', `name="dob" type="date" min="1900-01-01" max="${today()}"`)}
    ${field('outside.identity.height', 'name="height" type="number" min="100" max="250"')}
  </div>
  <p class="notice is-error" role="alert" hidden></p>
  <div class="row">
    <button class="btn btn-primary" value="pass">${text('outside.identity.pass')}</button>
    <button class="btn btn-default" formnovalidate>${text('outside.identity.fail')}</button>
  </div>`;

async function handIn({ apiUrl, token }: IdVerificationToken, application: object): Promise<string> {
  const response = await fetch(new URL(`${apiUrl}/applications`, environment.API_ENDPOINT || location.origin), {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ token, ...application }),
  });
  const answer = (await response.json()) as { applicationId?: string };
  return answer.applicationId ?? Promise.reject(answer);
}

/**
 * Replaces the identity check if no provider is set up. Checks no document: the member enters the data that the
 * document would have, and chooses whether the check passes.
 */
export function drawStandIn(
  token: IdVerificationToken,
  container: HTMLElement,
  onComplete: (applicationId: string) => void,
): void {
  const form = Object.assign(document.createElement('form'), { className: 'form', innerHTML: markup() });
  const failureLine = form.querySelector<HTMLElement>('[role=alert]')!;

  form.addEventListener('submit', (event) => {
    event.preventDefault();
    const passes = event.submitter?.getAttribute('value') === 'pass';
    const [name, dob, height] = ['name', 'dob', 'height'].map((entry) => new FormData(form).get(entry));
    form.inert = failureLine.hidden = true;
    handIn(token, { passes, name, dob, height }).then(
      (applicationId) => {
        form.inert = false;
        form.innerHTML = `<p class="small" role="status">${text('outside.identity.handedIn')}</p>`;
        onComplete(applicationId);
      },
      (failure: unknown) => {
        form.inert = failureLine.hidden = false;
        failureLine.textContent = serverMessageOf(failure) ?? TranslateHolder.instant('error.somethingWrongTryAgain');
      },
    );
  });
  container.replaceChildren(form);
}
