// `npm test` leaves this test out, because it needs packages of its own and a build.
export default { test: { testTimeout: 120000 } }
