import { browserWindow } from './platform/browser-window';

/** These texts are part of the code, since the message files may not have loaded. */
const TEXTS = {
  en: {
    offline: 'Korvid could not start. Please check your connection.',
    blocked: 'Korvid keeps your sign-in in this browser, which blocks it. Please allow site data for this address.',
    retry: 'Try again',
  },
  de: {
    offline: 'Korvid konnte nicht starten. Bitte prüfe deine Verbindung.',
    blocked:
      'Korvid bewahrt deine Anmeldung in diesem Browser auf, doch er lässt es nicht zu. Bitte erlaube Websitedaten für diese Adresse.',
    retry: 'Erneut versuchen',
  },
  es: {
    offline: 'Korvid no ha podido iniciarse. Comprueba tu conexión.',
    blocked:
      'Korvid guarda tu sesión en este navegador, pero está bloqueado. Permite los datos del sitio para esta dirección.',
    retry: 'Intentar de nuevo',
  },
};

/** Shows on the start page why the application could not start, with a button to try again. */
export function showStartFailure(failure: unknown): void {
  const isBlocked = failure instanceof DOMException && failure.name === 'SecurityError';
  const language = navigator.language.split('-')[0] as keyof typeof TEXTS;
  const texts = TEXTS[language] ?? TEXTS.en;

  const message = document.createElement('p');
  message.role = 'alert';
  message.textContent = isBlocked ? texts.blocked : texts.offline;
  const button = document.createElement('button');
  button.className = 'btn btn-primary';
  button.textContent = texts.retry;
  button.onclick = () => browserWindow.reload();
  document.querySelector('.is-starting > span')?.replaceWith(message, button);
}
