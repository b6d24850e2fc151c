import { uploadRecording } from '../upload/uploadRecording';
import { getMeeting } from './detail/getMeeting';
import { getAiMeetingTask } from './detail/loadAmtgDetail';
import { cancelSubscription, deleteAmtg, subscribeMeeting, toggleFavorite } from './service/meetingActions';
import { createAiMeeting, createMediaUrlTask, parseMediaUrl } from './service/meetingCreation';
import {
  getCatalog,
  getFavorites,
  getHistory,
  getMeetings,
  getPopularMeetings,
} from './service/meetingLists';
import { meetingServicePaths } from './service/meetingServicePaths';

/** All that the meeting service does for the screens. Every member rejects when it fails. */
export const meetingApi = {
  getMeetings,
  getHistory,
  getFavorites,
  getPopularMeetings,
  getCatalog,
  getMeeting,
  getAiMeetingTask,
  toggleFavorite,
  subscribeMeeting,
  cancelSubscription,
  deleteAmtg,
  createAiMeeting,
  parseMediaUrl,
  createMediaUrlTask,
  uploadRecording,
  paths: meetingServicePaths,
};
