import { expect, test } from 'vitest'
import { parseRoute, routeText } from './route-text'

test('parseRoute returns what routeText was given', () => {
  const query = { keyword: 'N&P=100%?#/ 西红柿', param: { a: '1&b=2', list: [1, '%E4'] }, GoodsID: 7, left: undefined }
  const text = routeText('page-share/search/search', query)
  expect(parseRoute(text)).toEqual({
    route: 'page-share/search/search',
    query: { keyword: query.keyword, param: JSON.stringify(query.param), GoodsID: '7' }
  })
})

test.each([
  ['/pages/index/index', 'pages/index/index', {}],
  ['page-a/b/b?PostID=5&type=comment', 'page-a/b/b', { PostID: '5', type: 'comment' }],
  ['/page-a/b/b?param={"t":"a&b=c"}&x=1', 'page-a/b/b', { param: '{"t":"a&b=c"}', x: '1' }],
  ['/page-a/b/b?t=100%&u=50%zz', 'page-a/b/b', { t: '100%', u: '50%zz' }],
  ['/page-a/b/b?title=A&B', 'page-a/b/b', { title: 'A&B' }],
  ['/page-a/b/b?url=https%3A%2F%2Fx.cn%2F%3Fa%3D1&e=', 'page-a/b/b', { url: 'https://x.cn/?a=1', e: '' }]
])('parseRoute reads encoded and unencoded values: %s', (text, route, query) => {
  expect(parseRoute(text)).toEqual({ route, query })
})
