import { addScreenTexts } from '../../../language/texts';
import de from './de.json';
import en from './en.json';
import es from './es.json';

addScreenTexts({ en, es, de });
