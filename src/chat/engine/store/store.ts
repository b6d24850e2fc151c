import { configureStore } from '@reduxjs/toolkit';
import { nowText } from '~/app/base/text/nowText';
import { getAppConfig, type AppConfig } from '~/app/host/appConfig';
import { canShareImage, isSpeechRecognitionAvailable } from '~/app/host/hostBridge';
import { setContextIdSource } from '~/app/net/projectFileUrl';
import { setAgentIdSource } from '~/app/net/requestHeaders';
import { newbieIdentityReducer } from './newbieIdentity';
import { createA2ASlice } from './a2aSlice';
import { createAppSlice } from './appSlice';
import { assetsReducer } from './assetsSlice';
import { audioReducer, docReducer, inputReducer, meetingReducer } from './chatSideSlices';
import { createOrvexSlice } from './orvexSlice';
import { pointFirstClaimReducer } from './pointFirstClaim';
import { speedReducer } from './speedSlice';

/** A host that fails to answer must not keep the page from starting. */
function askHost<Answer>(name: string, ask: () => Answer, otherwise: Answer): Answer {
  try {
    return ask() ?? otherwise;
  } catch (error) {
    console.error(`[startup] ${name} failed`, error);
    return otherwise;
  }
}

export const appStore = configureStore({
  reducer: {
    app: createAppSlice({
      getAppConfig: () => askHost<Partial<AppConfig>>('getAppConfig', getAppConfig, {}),
      canShareImage: () => askHost('canShareImage', () => !!canShareImage(), false),
    }),
    orvex: createOrvexSlice({ formatNow: nowText }),
    a2a: createA2ASlice({
      isSpeechRecognitionAvailable: () =>
        askHost('isSpeechRecognitionAvailable', () => !!isSpeechRecognitionAvailable(), false),
    }),
    input: inputReducer,
    audio: audioReducer,
    doc: docReducer,
    meeting: meetingReducer,
    speed: speedReducer,
    assets: assetsReducer,
    newbieIdentity: newbieIdentityReducer,
    pointFirstClaim: pointFirstClaimReducer,
  },
  // The live client and whole answer trees are kept by reference: no check may walk them at every action.
  middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
});

setAgentIdSource(() => appStore.getState().a2a.agentId);
setContextIdSource(() => appStore.getState().a2a.contextId);
