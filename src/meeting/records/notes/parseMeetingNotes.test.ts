import { describe, expect, it } from 'vitest';
import { parseMeetingAbstract, parseMeetingNotes } from './parseMeetingNotes';
import { parseMeetingTranscript } from './parseMeetingTranscript';
import { formatTranscriptClock } from './transcriptClock';

describe('minutes', () => {
  const english = { locale: 'en-US' };

  it.each<[string, unknown, object | undefined, object]>([
    [
      'a text',
      '<p>一</p><p>二<br/>三</p>',
      undefined,
      { minutes: [{ title: '会议纪要', text: '一\n二\n三' }], abstract: '' },
    ],
    [
      'sections',
      { digestItems: [{ text: 'a' }, { title: 'T', content: '<b>b</b>' }, { title: 'empty' }] },
      undefined,
      {
        minutes: [
          { title: '会议要点', text: 'a' },
          { title: 'T', text: 'b' },
        ],
      },
    ],
    [
      'no English sections',
      { digestItemsEn: [], digestItems: [{ titleEn: 'T', text: '一' }] },
      english,
      { minutes: [{ title: 'T', text: '一' }] },
    ],
    [
      'English ones read in Chinese',
      { digestItemsEn: [{ text: 'a' }], digest: '全文' },
      undefined,
      { minutes: [{ title: '会议纪要', text: '全文' }], abstract: '全文' },
    ],
    ['nothing', null, undefined, { minutes: [], highlights: [], abstract: '' }],
  ])('reads %s', (_name, reply, options, notes) => {
    expect(parseMeetingNotes(reply, options)).toMatchObject(notes);
  });

  it('has five highlights', () => {
    const digestItems = Array.from({ length: 7 }, (_, index) => ({ text: `${index}` }));
    expect(parseMeetingNotes({ digestItems }).highlights).toEqual(['0', '1', '2', '3', '4']);
  });

  it('has an abstract of one line', () => {
    expect(parseMeetingAbstract({ content: '<p>一</p>\n<p>二</p>' })).toBe('一 二');
  });
});

describe('a transcript', () => {
  const files = {
    liveCaptionDTOS: [
      { captionType: 'CHN', zlUrl: '/zh.vtt' },
      { captionType: 'eng', url: '/en.vtt' },
    ],
  };

  it('names the file of the language', () => {
    expect(parseMeetingTranscript(files)).toEqual({ transcript: [], transcriptUrl: '/zh.vtt' });
    expect(parseMeetingTranscript(files, { locale: 'en-US' }).transcriptUrl).toBe('/en.vtt');
  });

  it('comes in rows, or as one text', () => {
    const captions = [
      { startSeconds: 0, speakerName: '甲', text: '你好' },
      { text: '' },
      { caption: '再见' },
    ];
    const lines = [
      ['甲', '你好', '00:00'],
      ['', '再见', ''],
    ];
    expect(parseMeetingTranscript({ captions }).transcript).toEqual(lines);
    expect(parseMeetingTranscript(captions).transcript).toEqual(lines);
    expect(parseMeetingTranscript({ html: '<p>全文</p>' }).transcript).toEqual([['', '全文', '']]);
  });

  const rows = [
    { intervalTime: '00:01:02,500 --&gt; 00:01:05,000', name: '甲', content: '毛利率' },
    { text: '' },
  ];
  it.each<[string, string, string[][]]>([
    ['JSON', `\uFEFF${JSON.stringify({ data: rows })}`, [['甲', '毛利率', '01:03']]],
    ['JSON in JSON', JSON.stringify(JSON.stringify(rows)), [['甲', '毛利率', '01:03']]],
    [
      'WebVTT',
      'WEBVTT - x\r\n\r\nNOTE none\r\n\r\n1\r\n00:01:03.000 --> 00:01:04.000\r\n<v 周 敏>毛利率\r\n提升</v>\r\n\r\n01:05.000 --> 01:06.000\r\n\r\n',
      [['周 敏', '毛利率 提升', '01:03']],
    ],
    ['plain text', '一\n二', [['', '一 二', '']]],
    ['broken JSON', '{"data": [', [['', '{"data": [', '']]],
  ])('is read from a file of %s', (_name, text, lines) => {
    expect(parseMeetingTranscript(text).transcript).toEqual(lines);
  });

  it('counts minutes past the hour', () => expect(formatTranscriptClock(3725)).toBe('62:05'));
});
