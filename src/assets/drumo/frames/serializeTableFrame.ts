import type {
  SerializedPropCell,
  SerializedProps,
  SerializedPropValue,
  SerializedTableFrame,
} from '../SerializedTableFrame';
import { LtcTime } from './LtcTime';
import type { PropCell, PropValue, TableFrame, TableProps } from './TableFrame';

interface SerializeOptions {
  /** Hands over the frame's own buffer, to be transferred, instead of a copy. */
  transferBuffer?: boolean;
  propsLtcTimeZoneMode?: string;
}

export function serializeTableFrame(
  frame: TableFrame,
  { transferBuffer = false, propsLtcTimeZoneMode = 'utc' }: SerializeOptions = {},
): SerializedTableFrame {
  const { meta, resultSet, totalRecords, rowBegin, appendChangeRows, contentType, queryTime, dict } = frame;
  return {
    meta,
    resultSet: transferBuffer ? resultSet : { ...resultSet, dataBuffer: resultSet.dataBuffer.slice(0) },
    totalRecords,
    rowBegin,
    appendChangeRows,
    contentType,
    queryTime,
    props: serializeProps(frame.props, propsLtcTimeZoneMode),
    ...(dict && dict.size > 0 && { dict }),
  };
}

function serializeProps(props: TableProps, mode: string): SerializedProps {
  if (props.kind === 'none') return { isMultiDayProp: false };
  if (props.kind === 'singleDay')
    return {
      isMultiDayProp: false,
      singleDayProps: byLowerName(props.values, (cell) =>
        globalThis.IS_LATER_BUILD ? serializeCell(cell, mode) : convertPropValue(cell.value, mode),
      ),
    };
  return {
    isMultiDayProp: true,
    multiDayProps: byLowerName(props.values, (days) =>
      days.map((cell) => ({
        date: cell.date,
        ...(globalThis.IS_LATER_BUILD
          ? serializeCell(cell, mode)
          : { value: convertPropValue(cell.value, mode) }),
      })),
    ),
  };
}

const byLowerName = <From, To>(values: Map<string, From>, convert: (value: From) => To): Record<string, To> =>
  Object.fromEntries(Array.from(values, ([name, value]) => [name.toLowerCase(), convert(value)]));

/** Both bits of a pair say that there is no value, or that the user may not see it. */
const isSet = (flag: number, pair: number) => ((flag & pair) === pair ? 1 : 0);

const serializeCell = ({ value, flag, type }: PropCell, mode: string): SerializedPropCell => ({
  value: convertPropValue(value, mode),
  invalid: isSet(flag, 3),
  noaccess: isSet(flag, 12),
  flag,
  type,
});

function convertPropValue(value: PropValue, mode: string): SerializedPropValue {
  if (typeof value === 'bigint') return value.toString();
  if (!Array.isArray(value)) return value;
  return value.map((code) => Number(epochInMode(new LtcTime(code), mode)));
}

function epochInMode(time: LtcTime, mode: string): bigint {
  if (mode === 'ltcLocal') return time.getLtcEpochInMilliseconds();
  return mode === 'local' ? time.getLocalEpochInMilliseconds() : time.getUtcEpochInMilliseconds();
}
