import { BarChart, LineChart } from 'echarts/charts';
import { GridComponent, TooltipComponent } from 'echarts/components';
import { use } from 'echarts/core';
import { CanvasRenderer } from 'echarts/renderers';

// The only file that imports the library's code, so that it is fetched with the first chart, and only these parts of it.
use([BarChart, LineChart, GridComponent, TooltipComponent, CanvasRenderer]);

export { init } from 'echarts/core';
