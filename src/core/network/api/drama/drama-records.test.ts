/*
 * Checks how play sources find their subtitles: by file ending or stated format, without unknown
 * formats, and once for an address given twice.
 */
import { testReadings } from '../test-records';
import { DramaPlaySourceDto } from './drama-play-source-dto';

/**
 * Capitals and a query, neither of which may hide the ending.
 */
const vtt = 'https://a.test/x/zh.VTT?v=1';

testReadings([
  [
    DramaPlaySourceDto,
    {
      appId: 'abc',
      subtitles: [{ fileUrl: vtt }, { url: 'https://a.test/a.ass', format: 'ass' }],
      subTitleUrl: vtt,
    },
    { appId: null, subtitles: [{ name: 'zh.VTT', mimeType: 'text/vtt', isDefault: false }] },
  ],
  [
    DramaPlaySourceDto,
    { subtitleUrl: 'https://a.test/b', subtitleFormat: ' SRT ', subtitleLanguage: 'zh' },
    { subtitles: [{ name: 'zh', mimeType: 'text/x-subrip', isDefault: true }] },
  ],
]);
