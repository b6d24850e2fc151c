import { type Fields, listOf, recordOf } from '~/app/base/records/read';
import { wait } from '~/app/base/wait';
import { asText } from '../../records/rowValues';
import { mediaInfo } from './mediaInfo';
import { raceRegions } from './raceRegions';
import { UploaderEmitter } from './UploaderEvent';
import { addressIn, credentialSource, forwardingRoute, type StoragePlace } from './storagePlace';
import { type PartsOptions, uploadInParts } from './uploadInParts';
import { type UploadSession, uploadSession } from './uploadSession';
import { switchVodHost, type VodAction, vodRequest, VodServiceError } from './vodRequest';

export interface VodUploaderOptions {
  /** Asked before every request to the service. */
  getSignature: () => Promise<string>;
  mediaFile?: File;
  /** In place of the file's own. */
  mediaName?: string;
  /** The same under their former names. */
  videoFile?: File;
  videoName?: string;
  coverFile?: File;
  /** Of a registered file whose cover is to be replaced. */
  fileId?: string;
  /** Ask which of the storage's regions is the quickest to reach. */
  enableRaceRegion?: boolean;
  /** Keep the upload's key on the device, to go on with it another time. */
  enableResume?: boolean;
  /** Let accelerated regions forward the parts. */
  dynamicAccelerate?: boolean;
  /** "s3" takes the region's own endpoint, with keys that aren't renewed. */
  storageType?: 'cos' | 's3';
  /** When the file may be deleted. */
  expireTime?: number;
  /** For whoever listens to the reports: the application's number, else the service tells it, and a name of the caller's. */
  appId?: number;
  reportId?: string;
  applyRequestTimeout?: number;
  commitRequestTimeout?: number;
  retryDelay?: number;
  ChunkParallelLimit?: number;
  ChunkRetryTimes?: number;
  ChunkSize?: number;
  /** Of media and cover, how many go at once. */
  FileParallelLimit?: number;
  /** Files up to this many bytes go in one piece. */
  SliceSize?: number;
  /** The least time between two reports of progress, in milliseconds. */
  ProgressInterval?: number;
  /** Of copies within the storage, which no upload makes. */
  CopyChunkParallelLimit?: number;
  CopyChunkSize?: number;
  CopySliceSize?: number;
}

const RETRY_COUNT = 3;
const MEBIBYTE = 1024 * 1024;
const SECONDS = 1000;

const cancelled = () => new Error('Meeting upload cancelled');

interface FileTransfer {
  place: StoragePlace;
  getCredentials: PartsOptions['getCredentials'];
  kind: 'media' | 'cover';
}

/**
 * Puts one file into the service for video on demand: it grants a place in its storage, the file goes there in parts,
 * and the service registers it. An uploader serves once.
 */
export class VodMediaUploader extends UploaderEmitter {
  /** The registered file; there once it has started. */
  done!: Promise<Fields>;
  /** 0 until it is known. */
  appId: number;
  readonly reportId: string;

  private readonly transfer = new AbortController();
  private readonly session: UploadSession;
  private readonly fileFields: object;
  private vodSessionKey = '';
  private isCancelled = false;
  private readonly options: VodUploaderOptions;

  constructor({ videoFile, videoName, ...options }: VodUploaderOptions) {
    super();
    if (typeof options.getSignature !== 'function') throw new Error('getSignature must be a function');
    if (videoFile && !(videoFile instanceof File)) throw new Error('videoFile must be a File');
    const { mediaFile = videoFile, mediaName = videoName, coverFile, fileId, enableResume = false } = options;
    this.options = { ...options, mediaFile };
    this.appId = options.appId ?? 0;
    this.reportId = options.reportId ?? '';
    const media = mediaFile && mediaInfo(mediaFile, mediaName);
    const cover = coverFile && mediaInfo(coverFile);
    if (!media && !(cover && fileId)) throw new Error('Wrong params, please check and try again');
    this.fileFields = {
      ...(media ? { videoName: media.name, videoType: media.type, videoSize: media.size } : { fileId }),
      ...(cover && { coverName: cover.name, coverType: cover.type, coverSize: cover.size }),
    };
    this.session = uploadSession(
      [mediaFile, coverFile].filter((file) => file !== undefined),
      enableResume,
    );
  }

  start(): void {
    const requestStartTime = Date.now();
    this.done = this.run();
    this.done.then(
      () => this.emit('report_done', { requestStartTime, err: { code: 0 } }),
      (error: unknown) =>
        this.emit('report_done', { requestStartTime, err: { code: Object(error).code ?? 1 } }),
    );
  }

  /** Every step ends here, and the storage is told to forget what has come. */
  cancel(): void {
    this.isCancelled = true;
    this.transfer.abort(cancelled());
  }

  private async run(): Promise<Fields> {
    const region = this.options.enableRaceRegion === false ? '' : await this.chooseRegion();
    this.vodSessionKey = await this.session.read();
    try {
      await this.sendFiles(await this.applyUpload(region));
      this.assertRunning();
    } finally {
      // Done or failed, nobody is to go on with it; only a page that breaks off leaves it behind.
      await this.session.forget();
    }
    return this.ask('CommitUploadUGC', 'report_commit', () => ({ vodSessionKey: this.vodSessionKey }));
  }

  private assertRunning(): void {
    if (this.isCancelled) throw cancelled();
  }

  private async chooseRegion(): Promise<string> {
    const requestStartTime = Date.now();
    const signature = await this.options.getSignature();
    this.assertRunning();
    const limitMs = this.options.applyRequestTimeout ?? 5 * SECONDS;
    const reply = await vodRequest('PrepareUploadUGC', { signature }, { limitMs, isMainHost: true }).catch(
      () => undefined,
    );
    this.appId ||= Number(reply?.appId) || 0;
    const regions = listOf(reply?.cosRegionList);
    const region = regions.length < 2 ? '' : await raceRegions(regions);
    this.emit('report_prepare', { requestStartTime, data: { region } });
    return region;
  }

  /** Asks up to four times, each time another host when nobody has answered. */
  private async ask(
    action: VodAction,
    event: 'report_apply' | 'report_commit',
    bodyOf: (retry: number) => object,
  ): Promise<Fields> {
    const { getSignature, applyRequestTimeout, commitRequestTimeout, retryDelay = SECONDS } = this.options;
    const limit = event === 'report_apply' ? applyRequestTimeout : commitRequestTimeout;
    for (let retry = 0; ; retry += 1) {
      const requestStartTime = Date.now();
      const signature = await getSignature();
      this.assertRunning();
      try {
        const data = await vodRequest(
          action,
          { signature, ...bodyOf(retry) },
          { limitMs: limit ?? 5 * SECONDS },
        );
        this.emit(event, { requestStartTime, data });
        return data;
      } catch (err) {
        if (err instanceof VodServiceError && err.code === 500) switchVodHost();
        this.emit(event, { requestStartTime, err });
        this.assertRunning();
        if (retry === RETRY_COUNT) throw err;
        await wait(retryDelay);
      }
    }
  }

  /** A session that is granted already gets new credentials. */
  private async applyUpload(region = ''): Promise<StoragePlace> {
    const { expireTime } = this.options;
    const data = await this.ask('ApplyUploadUGC', 'report_apply', (retry) => ({
      ...(this.vodSessionKey ? { vodSessionKey: this.vodSessionKey } : this.fileFields),
      uploadFromWeb: true,
      ...(expireTime !== undefined && { ExpireTime: expireTime }),
      ...(region && !retry && { storageRegion: region }),
    }));
    this.vodSessionKey = asText(data.vodSessionKey);
    this.appId = Number(data.appId) || this.appId;
    await this.session.keep(this.vodSessionKey);
    return { data, receivedAt: Date.now() };
  }

  private async sendFiles(place: StoragePlace): Promise<void> {
    const { mediaFile, coverFile, storageType, FileParallelLimit = 2 } = this.options;
    const requestStartTime = Date.now();
    const renew = storageType === 's3' ? undefined : () => this.applyUpload();
    const getCredentials = credentialSource(place, renew);
    const send = async (kind: 'media' | 'cover', file: File, { storagePath }: Fields) => {
      const key = asText(storagePath);
      await this.sendFile(file, key, { place, getCredentials, kind });
      this.emit(`${kind}_upload`, { key });
      if (kind === 'media') this.emit('video_upload', { key });
    };
    try {
      const media = mediaFile && send('media', mediaFile, recordOf(place.data.video));
      if (FileParallelLimit === 1) await media;
      await Promise.all([media, coverFile && send('cover', coverFile, recordOf(place.data.cover))]);
    } catch (err) {
      // One of two files alone is of no use.
      this.transfer.abort(err);
      this.emit('report_cos_upload', { requestStartTime, err });
      this.assertRunning();
      throw err;
    }
    this.emit('report_cos_upload', { requestStartTime });
  }

  private sendFile(file: File, path: string, { place, getCredentials, kind }: FileTransfer): Promise<void> {
    const {
      ChunkParallelLimit = 6,
      ChunkRetryTimes = 5,
      ChunkSize = 8 * MEBIBYTE,
      SliceSize = -1,
      ProgressInterval = 0,
      dynamicAccelerate,
      storageType,
    } = this.options;
    const region = asText(storageType === 's3' ? place.data.StorageRegionV5 : place.data.storageRegionV5);
    return uploadInParts(file, {
      address: addressIn(place, region, path),
      region,
      getCredentials,
      signal: this.transfer.signal,
      onProgress: (progress) => {
        this.emit(`${kind}_progress`, progress);
        if (kind === 'media') this.emit('video_progress', progress);
      },
      chunkSize: ChunkSize,
      wholeSize: SliceSize,
      progressPauseMs: ProgressInterval,
      parallel: ChunkParallelLimit,
      retries: ChunkRetryTimes,
      reroute: dynamicAccelerate ? forwardingRoute(place) : undefined,
    });
  }
}
