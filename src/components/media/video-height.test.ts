import { expect, test } from 'vitest'
import { videoHeight } from './video-height'

test.each([
  [1080, 1920, 93.37],
  [1920, 1080, 29.54],
  [0, 1280, 0],
  ['1080', '1920', 93.37]
])('videoHeight: a video of %s × %s needs %s per cent of the height', (width, height, share) => {
  expect(videoHeight(width, height, { windowWidth: 375, windowHeight: 812 })).toBe(share)
})
