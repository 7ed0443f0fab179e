import { beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests } from '@/platform/keyValueStore'
import { createSshClient } from './createSshClient'
import { describeGateway, isInsecureGateway, openGatewaySearch, SSH_GATEWAY_URL_KEY } from './gateway'
import { GatewaySshClient, isGatewayAddress } from './gatewaySshClient'

const fetchMock = vi.fn<typeof fetch>()
vi.stubGlobal('fetch', fetchMock)

beforeEach(() => {
  resetStoreForTests()
  fetchMock.mockReset()
  vi.spyOn(console, 'log').mockImplementation(() => {})
})

const respond = (body: string, type = 'text/plain', status = 200) =>
  Promise.resolve(new Response(body, { status, headers: { 'content-type': type } }))

test.each([
  ['{"url":"ws://b","wsUrl":"ws://a"}', 'application/json', 'ws://a'],
  ['{"gatewayUrl":"ws://c"}', 'application/json', 'ws://c'],
  ['{}', 'application/json', 'ws://next'],
  [' ws://d \n', 'text/plain', 'ws://d'],
  [`wss://${'e'.repeat(300)}`, 'text/plain', `wss://${'e'.repeat(300)}`],
  // Without `ws://`, a text of up to 200 characters counts as an address.
  ['f'.repeat(200), 'text/plain', 'f'.repeat(200)],
  ['f'.repeat(201), 'text/plain', 'ws://next'],
  ['<html>', 'text/plain', 'ws://next'],
])('an endpoint that returns %j as %s leads to the gateway %s', async (body, type, url) => {
  fetchMock.mockReturnValueOnce(respond(body, type)).mockReturnValueOnce(respond('ws://next'))
  expect(await openGatewaySearch().ensureGatewayUrl()).toBe(url)
  expect(readText(SSH_GATEWAY_URL_KEY)).toBe(url)
})

test('concurrent calls share one search, and later ones use its result', async () => {
  fetchMock.mockImplementation(() => respond('ws://a'))
  const gateway = openGatewaySearch()
  expect(await Promise.all([gateway.ensureGatewayUrl(), gateway.ensureGatewayUrl(true)])).toEqual(['ws://a', 'ws://a'])
  await gateway.ensureGatewayUrl()
  expect(fetchMock).toHaveBeenCalledOnce()
})

test('a failed search keeps the known URL', async () => {
  const gateway = openGatewaySearch()
  gateway.setGatewayUrl('ws://a')
  fetchMock.mockImplementation(() => respond('', 'text/html', 404))
  expect(await gateway.ensureGatewayUrl(true)).toBe('')
  expect(gateway.read()).toEqual({ status: 'error', url: 'ws://a', error: '请启动本地网关: npm run ssh-gateway' })
})

test('keeps a URL that the user enters during a search', async () => {
  fetchMock.mockImplementation(() => respond('ws://found'))
  const gateway = openGatewaySearch()
  const search = gateway.ensureGatewayUrl()
  gateway.setGatewayUrl('ws://entered')
  expect([await search, gateway.read().url]).toEqual(['ws://entered', 'ws://entered'])
})

test.each([
  'ws://localhost:3001',
  'ws://127.0.0.1',
  'ws://192.168.1.5:3001',
  'ws://172.31.0.1',
  'ws://169.254.1.1',
  'ws://nas.local',
  'ws://nas',
  'ws://[::1]:3001',
  'ws://[fe80::1]',
  'wss://gateway.example',
])('%s is encrypted or in the local network', (address) => {
  expect(isInsecureGateway(address)).toBe(false)
})

test.each([
  'ws://gateway.example',
  'ws://10.example.com',
  'ws://172.32.0.1',
  'ws://8.8.8.8',
  'ws://[2001:db8::1]',
  'ws://127.0.0.1@gateway.example',
])('%s is an insecure gateway', (address) => {
  expect(isInsecureGateway(address)).toBe(true)
})

test('shows an address without its user name and password', () => {
  expect(describeGateway('ws://me:p@ss@nas:3001/ssh?to=a@b')).toBe('ws://nas:3001/ssh?to=a@b')
})

test('a client in a browser uses the gateway by default', () => {
  expect(createSshClient('ws://a')).toBeInstanceOf(GatewaySshClient)
})

test('accepts only complete WebSocket URLs', () => {
  const addresses = ['ws://a', 'wss://a:1/b', '', '/api', 'a:3001', 'http://a', 'ws:a', 'ws://']
  expect(addresses.filter(isGatewayAddress)).toEqual(['ws://a', 'wss://a:1/b'])
})
