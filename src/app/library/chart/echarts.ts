import { BarChart, LineChart } from 'echarts/charts';
import { GridComponent, TooltipComponent } from 'echarts/components';
import { use } from 'echarts/core';
import { CanvasRenderer } from 'echarts/renderers';

// The only file that imports code of ECharts, so that only these parts are loaded, and only when a chart needs them.
use([BarChart, LineChart, GridComponent, TooltipComponent, CanvasRenderer]);

export { init } from 'echarts/core';
