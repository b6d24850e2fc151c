import type { QuestionInfo } from '~/chat/render/tree/AnswerRenderer';
import { AnswerPart } from '../AnswerPart';
import type { ToolResultKind } from './toolResults';

/** The answer components that show the files of a result. */
const VIEWERS: Record<ToolResultKind, string> = {
  'A2A.Table': 'A2A.RemoteTable',
  'A2A.InformationSearch': 'A2A.InformationSearch',
  'A2A.Plotly': 'A2A.Plotly',
  'A2A.Image': 'A2A.RemoteImage',
  'A2A.Pdf': 'A2A.RemotePdf',
  'A2A.Word': 'A2A.RemoteWord',
  'A2A.Excel': 'A2A.RemoteExcel',
};

interface StepResultFileProps {
  kind: ToolResultKind;
  url: string;
  title: string;
  _questionInfo?: QuestionInfo;
}

/** One file of a tool's result, in the viewer that fits it. */
export const StepResultFile = ({ kind, ...file }: StepResultFileProps) => (
  <AnswerPart name={VIEWERS[kind]} {...file} displayMode="artifact" />
);
