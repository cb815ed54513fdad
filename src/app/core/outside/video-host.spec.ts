import { videoHostAt } from './video-host';

it.each([
  ['https://videos.example/embed/a?autoplay=1', 'https://videos.example/embed/a'],
  ['https://www.videos.example/embed/a?autoplay=1&t=5', 'https://www.videos.example/embed/a?t=5'],
  ['https://videos.example/embed/a?t=5&autoplay=1', 'https://videos.example/embed/a?t=5&autoplay=1'],
  ['http://videos.example/embed/a', null],
  ['https://myvideos.example/embed/a', null],
  ['https://videos.example.evil.test/a', null],
  ['https://videos.example@evil.test/videos.example', null],
  ['javascript://videos.example/%0Aalert(1)', null],
  ['/assets/videos.example.mp4', null],
])('the frame address of %s is %s', (address, framed) => {
  expect(videoHostAt('videos.example').frameAddress(address)).toBe(framed);
});
