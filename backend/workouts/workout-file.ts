import { plainLetters } from '#core/search';
import type { WorkoutExportOptions } from '#schedule/workout-export.records';
import type { Context } from '../kit/context.ts';
import type { Session } from '../schedule/sessions.ts';
import { courseFile } from './course-workout.ts';
import { deviceWorkoutOf } from './device-workout.ts';
import { fitFile } from './fit-workout.ts';
import { zwoFile } from './zwo-workout.ts';

export interface WorkoutFile {
  name: string;
  mediaType: string;
  bytes: Buffer;
}

/** Returns a file name that is safe in a header and on a disk, although members can type anything as a title. */
function nameOf({ day, title }: Session, extension: string): string {
  const words = plainLetters(title).match(/[a-z\d]+/g) ?? ['workout'];
  return `${day}-${words.join('-').slice(0, 60)}.${extension.toLowerCase()}`;
}

export function workoutFile({ store, now }: Context, session: Session, options: WorkoutExportOptions): WorkoutFile {
  const source = deviceWorkoutOf(store, session, options);
  const type = options.prefExportFileType;
  const name = nameOf(session, type);
  switch (type) {
    case 'FIT':
      return { name, mediaType: 'application/octet-stream', bytes: fitFile(source, session.id, now()) };
    case 'ZWO':
      return { name, mediaType: 'application/xml; charset=utf-8', bytes: Buffer.from(zwoFile(source)) };
    case 'ERG':
    case 'MRC':
      return {
        name,
        mediaType: 'text/plain; charset=utf-8',
        bytes: Buffer.from(courseFile(source, name, type === 'ERG')),
      };
  }
}
