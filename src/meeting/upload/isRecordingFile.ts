const AUDIO_EXTENSIONS = ['mp3', 'wav', 'm4a', 'aac', 'flac', 'ogg', 'wma'];
const RECORDING_EXTENSIONS = [...AUDIO_EXTENSIONS, 'mp4', 'mov', 'avi', 'mkv', 'webm', 'm4v'];

const extensionOf = ({ name }: File) => name.slice(name.lastIndexOf('.') + 1).toLowerCase();

/** What the service makes a meeting of. Phones hand over files without a type, too. */
export const isRecordingFile = (file: File | null | undefined): boolean =>
  !!file && (/^(?:audio|video)\//i.test(file.type) || RECORDING_EXTENSIONS.includes(extensionOf(file)));

/** What can be chosen: sound, of which there is some. */
export const isAudioFile = (file: File): boolean =>
  file.size > 0 && (/^audio\//i.test(file.type) || AUDIO_EXTENSIONS.includes(extensionOf(file)));
