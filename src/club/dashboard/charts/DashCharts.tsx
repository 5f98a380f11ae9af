/*
 * Draws the attendance chart and then the levels chart side by side in the markup, passing each
 * its own bundle of props unchanged.
 */
import { DashAttendanceChart, type DashAttendanceChartProps } from './DashAttendanceChart.tsx';
import { DashLevelsChart, type DashLevelsChartProps } from './DashLevelsChart.tsx';

interface DashChartsProps {
  attendance: DashAttendanceChartProps;
  levels: DashLevelsChartProps;
}

export function DashCharts({ attendance, levels }: DashChartsProps) {
  return (
    <>
      <DashAttendanceChart {...attendance} />
      <DashLevelsChart {...levels} />
    </>
  );
}
