import { Pipe, type PipeTransform } from '@angular/core';
import type { VolumeCounter, VolumeLevel } from '../../weekly-volume';

/** One discipline's counter in the dialog for fixed sessions, and the volume with which the dialog was opened. */
export interface VolumeStatus extends VolumeCounter {
  initialStage: VolumeLevel;
}

const spanOf = ({ lower, upper }: VolumeLevel['range']) => (lower === upper ? `${lower}` : `${lower}-${upper}`);

/** Returns the sessions per week, such as "3" or "2-3". */
@Pipe({ name: 'volumeRange' })
export class VolumeRangePipe implements PipeTransform {
  transform(choice: Pick<VolumeLevel, 'range'> | VolumeStatus): string {
    if (!('initialStage' in choice)) return spanOf(choice.range);
    return choice.volumeLabel === 'Fixed' ? `${choice.volumeTrainingCount}` : spanOf(choice.initialStage.range);
  }
}
