/*
 * Holds page-wide settings in one record, where an action either swaps a field or merges a partial
 * record into a nested one. The starting state is built inside createAppSlice because it depends
 * on the window, a fresh id and two functions of the host. The action creators are made once,
 * outside it, and fit whatever reducer it returns. The selectors expect that reducer under the key
 * "app".
 */
import { newId } from '~/app/base/records/dataHelpers';
import type { AppConfig } from '~/app/host/appConfig';
import { fieldReducers, plainSlice } from './plainSlice';

interface AppOrvexAuth {
  apiKey: string;
  authState: string;
  applyState: string;
  orvexAvatar: string;
  userAvatar: string;
}

/** Page-wide flags. */
export interface AppState {
  /** Pixels that the page may use. */
  viewHight: number;
  isWebView: string;
  userInfo: { crmId: string; [name: string]: unknown };
  userInitParams: {
    userTypes: Record<string, unknown>;
    rpRight: number;
    rpRight2: number;
    applyStatus: string;
    sceneType: string;
    isLimited: string;
  };
  orvexPageFlag: string;
  isOrvex: boolean;
  orvexAuth: AppOrvexAuth;
  /** "1": rises are green and falls red; anything else the reverse. */
  upOrDownColor: string;
  /** Names this page load. */
  generateGUID: string;
  /** Empty when the host couldn't tell; screens then show Chinese texts. */
  appConfig: Partial<AppConfig>;
  isSearchByUrl: boolean;
  isShowShareIcon: boolean;
  isHidden: boolean;
  isSkillABTest: boolean;
  isKv5Entry: boolean;
}

const { replace, merge } = fieldReducers<AppState>();

/**
 * A merge goes one level deep: a payload for userInitParams keeps the fields it leaves out, but a
 * new userTypes replaces the old one whole. appConfig is replaced, so a partial config drops what
 * was there.
 */
const app = plainSlice<AppState>()('app', {
  setUserInfo: merge('userInfo'),
  setUserInitParams: merge('userInitParams'),
  setOrvexPageFlag: replace('orvexPageFlag'),
  setOrvexAuth: merge('orvexAuth'),
  setUpDownColor: replace('upOrDownColor'),
  setIsSearchByUrl: replace('isSearchByUrl'),
  setIsHidden: replace('isHidden'),
  setIsWebView: replace('isWebView'),
  setIsSkillABTest: replace('isSkillABTest'),
  setIsKv5Entry: replace('isKv5Entry'),
  setAppConfig: replace('appConfig'),
  setIsShowShareIcon: replace('isShowShareIcon'),
});

export const appActions = app.actions;

interface AppSliceOptions {
  getAppConfig?: () => Partial<AppConfig>;
  canShareImage?: () => boolean;
}

/** Height of the page's header and of the space around it. */
const FRAME_HEIGHT = 111;

/**
 * Both functions run once per call, so later changes in the host reach the state only through
 * setAppConfig and setIsShowShareIcon. viewHight is measured at the same moment: a window 900
 * pixels high gives 900 - 111 = 789. No action writes viewHight, isOrvex or generateGUID.
 */
export const createAppSlice = ({
  getAppConfig = () => ({}),
  canShareImage = () => false,
}: AppSliceOptions = {}) =>
  app.reducerFrom({
    viewHight: typeof window === 'undefined' ? 600 : window.innerHeight - FRAME_HEIGHT,
    isWebView: '1',
    userInfo: { crmId: '' },
    userInitParams: {
      userTypes: {},
      rpRight: 1,
      rpRight2: 0,
      applyStatus: '0',
      sceneType: '1',
      isLimited: '1',
    },
    orvexPageFlag: 'orvexChat',
    isOrvex: true,
    orvexAuth: { apiKey: '', authState: '0', applyState: '-1', orvexAvatar: '', userAvatar: '' },
    upOrDownColor: '0',
    generateGUID: newId(),
    appConfig: getAppConfig(),
    isSearchByUrl: false,
    isShowShareIcon: canShareImage(),
    isHidden: false,
    isSkillABTest: false,
    isKv5Entry: false,
  });

interface WithApp {
  app: AppState;
}

export const selectAppState = (state: WithApp): AppState => state.app;
export const selectAppConfig = (state: WithApp): Partial<AppConfig> => state.app.appConfig;
export const selectIsShowShareIcon = (state: WithApp): boolean => state.app.isShowShareIcon;
