/*
 * Builds the two kinds of system event for pages, one about the connection and one about a
 * sequence channel. The outer timestamp is taken from the data, so the two agree.
 */
import type {
  ConnectionEventMetadata,
  ConnectionSystemEventType,
  SequenceChannelEventData,
  SequenceChannelEventType,
  WorkerSystemEvent,
} from '../WorkerMessage';

/** Tells every page of the worker. */
export type NotifyPages = (event: WorkerSystemEvent) => void;

export const connectionEvent = (
  eventType: ConnectionSystemEventType,
  data: ConnectionEventMetadata,
): WorkerSystemEvent => ({ messageType: 'system-event', eventType, timestamp: data.timestamp, data });

export const channelEvent = (
  eventType: SequenceChannelEventType,
  data: SequenceChannelEventData,
): WorkerSystemEvent => ({ messageType: 'system-event', eventType, timestamp: data.timestamp, data });
