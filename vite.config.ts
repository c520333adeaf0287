import type { Plugin as PostcssPlugin } from 'postcss'
import type { Plugin, PreviewServer, Rolldown, ViteDevServer } from 'vite'
import type { WebSocket } from 'ws'
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { getRequestListener } from '@hono/node-server'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { createServer } from 'vite'
import { defineConfig } from 'vitest/config'
import { WebSocketServer } from 'ws'
import { checkSettings } from './scripts/settings.ts'

const alias = {
  '@sandbox': fileURLToPath(new URL('./sandbox', import.meta.url)),
  '@': fileURLToPath(new URL('./src', import.meta.url)),
}

/** Replaces the unit `rpx` (750 to the screen's width) by the CSS variable `--rpx`. */
const rpx: PostcssPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) {
      declaration.value = declaration.value.replace(/(-?(?:\d*\.)?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
    }
  },
}

/** Refuses styles that the oldest web views (`build.target`) lack and that a page can't do without, unless `@supports` asks for them. */
const oldWebViews: PostcssPlugin = {
  postcssPlugin: 'old-web-views',
  Declaration(declaration) {
    const missing = declaration.value.match(/color-mix|subgrid|\d(?:[dsl]v[hwib]|cq(?:[hwib]|min|max)|r?lh)\b/)
    const around = declaration.parent?.parent
    if (missing && !(around && 'name' in around && around.name === 'supports')) throw declaration.error(`The oldest web views lack ${missing[0]}`)
  },
  AtRule: { container: rule => { throw rule.error('The oldest web views lack @container') } },
}

/** Removes the icon font of the component library, except for the part within its styles, so that none is loaded from a foreign server. */
const ownFonts: PostcssPlugin = {
  postcssPlugin: 'own-fonts',
  AtRule: {
    'font-face': rule => {
      rule.walkDecls('src', declaration => { declaration.value = declaration.value.replace(/,\s*url\("?\/\/[^)]+\)\s*format\([^)]+\)/g, '') })
    },
  },
}

type Sandbox = typeof import('./sandbox')

/** Path of the web socket for messages about payments; the sign-in token follows it. */
const SOCKET = '/corvel/ws?'

function serveSockets(server: ViteDevServer['httpServer'] | PreviewServer['httpServer'], load: () => Promise<Sandbox>) {
  const sockets = new WebSocketServer({ noServer: true })
  server?.on('upgrade', async (request, stream, head) => {
    if (!request.url!.startsWith(SOCKET)) return
    let phone: WebSocket | undefined
    const { listen } = await load()
    const end = listen(request.url!.slice(SOCKET.length), text => phone?.send(text))
    if (!end) return stream.end('HTTP/1.1 401 Unauthorized\r\n\r\n')
    stream.on('close', end)
    sockets.handleUpgrade(request, stream, head, opened => { phone = opened })
  })
}

/** Serves the sandbox from the same process and port as the app. */
function sandbox(): Plugin {
  const serve = (server: ViteDevServer | PreviewServer, load: () => Promise<Sandbox>) => {
    serveSockets(server.httpServer, load)
    server.middlewares.use(async (request, response, next) => {
      try {
        const { app, handles } = await load()
        if (!handles(request.url!.split('?')[0]!)) return next()
        // the sandbox throws if a request should get no answer
        const errorHandler = () => { request.socket.destroy() }
        await getRequestListener((incoming, phone) => app.fetch(incoming, phone), { overrideGlobalObjects: false, errorHandler })(request, response)
      } catch (error) {
        next(error)
      }
    })
  }
  return {
    name: 'sandbox',
    // reloads all modules of the sandbox together, since they register with one another
    hotUpdate({ modules }) {
      if (this.environment.name === 'ssr' && modules.length) this.environment.moduleGraph.invalidateAll()
    },
    // loaded for each request, so that changes take effect at once
    configureServer: server => serve(server, () => server.ssrLoadModule('/sandbox/index.ts') as Promise<Sandbox>),
    async configurePreviewServer(server) {
      const loader = await createServer({ server: { middlewareMode: true, ws: false }, appType: 'custom', logLevel: 'error' })
      const loaded = await loader.ssrLoadModule('/sandbox/index.ts') as Sandbox
      serve(server, async () => loaded)
      server.httpServer.on('close', () => loader.close())
    },
  }
}

/** Tells the app which commit it was built from, if git knows. */
const commit: Plugin = {
  name: 'commit',
  apply: 'build',
  config: () => ({ define: { 'import.meta.env.COMMIT': JSON.stringify(spawnSync('git', ['rev-parse', '--short', 'HEAD'], { encoding: 'utf8' }).stdout?.trim()) ?? '""' } }),
}

/** Puts the logo and the first styles into the HTML, since separate files would delay the first page. */
const firstPicture: Plugin = {
  name: 'first-picture',
  transformIndexHtml: {
    order: 'post',
    handler: (html, { bundle }) => html
      .replace('<img src="/logo.svg" alt="">', readFileSync('public/logo.svg', 'utf8'))
      // keeps the link, disabled, so that pages loaded later don't load these styles again
      .replace(/<link rel="stylesheet" crossorigin href="\/(.+?)">/g, (link, file) => `<style>${(bundle![file] as Rolldown.OutputAsset).source}</style>${link.replace('>', ' disabled>')}`),
  },
}

/** the files of the build */
let written: Rolldown.OutputBundle = {}

/** Part of the app: reads a script to its end. If the line has lost it, asks once more. */
const FETCH_WHOLE = `
const whole = url => fetch(url).then(file => file.ok ? file.arrayBuffer() : Promise.reject(new Error(file.status + " " + url)))
const fetchWhole = url => whole(url).catch(() => whole(url))
`

/**
 * Lets the app fetch all scripts that an `import()` needs before it asks for them, so that it finds them in the cache.
 * Chromium up to 152 remembers that an import or a link has failed, and never asks again; a fetch can be repeated.
 */
const wholeScripts: Plugin = {
  name: 'whole-scripts',
  apply: 'build',
  enforce: 'post',
  generateBundle(_, bundle) { written = bundle },
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler(code) {
      const link = 'const link = document.createElement("link");'
      if (code.split(link).length !== 2) throw new Error('This version of vite loads scripts in another way, which has to fetch them first.')
      return FETCH_WHOLE + code.replace(link, `if (!isCss) return fetchWhole(dep.href);${link}`)
    },
  },
}

/** The content security policy; README.md has it for the real server, with the settings whose hosts must be added. */
function policy(settings: Record<string, string>): string {
  const hosts = (...names: string[]) => [...new Set(names.flatMap(name => settings[name] ? ` ${new URL(settings[name]).origin}` : []))].join('')
  return [
    `default-src 'self'`,
    `script-src 'self'${hosts('VITE_CAPTCHA_SCRIPT')}`,
    `style-src 'self' 'unsafe-inline'`,
    `img-src 'self' data: blob: http: https:`,
    `media-src 'self'${hosts('VITE_STATIC_HOST', 'VITE_YEAR_MUSIC', 'VITE_SCHOOL_MUSIC')}`,
    `font-src 'self' data:${hosts('VITE_STATIC_HOST')}`,
    // posters are saved from blob: addresses, and the app checks whether web pages answer
    `connect-src 'self' data: blob: http: https:${hosts('VITE_WS_ADDRESS')}`,
    `frame-src 'self' http: https:`,
    `object-src 'none'`,
    `base-uri 'none'`,
    `form-action 'self'`,
    `frame-ancestors 'self'`,
  ].join('; ')
}

/** Sends the headers of a real server in a preview. Comes after the sandbox, whose answers are from other servers. */
const served: Plugin = {
  name: 'served',
  configurePreviewServer({ config, middlewares }) {
    const sent = policy(config.env)
    middlewares.use((request, response, next) => {
      response.setHeader('content-security-policy', sent)
      if (request.url!.startsWith('/assets/')) response.setHeader('cache-control', 'public, max-age=31536000, immutable')
      next()
    })
  },
}

/** Keeps the tests' cache valid only while no file is added, removed or moved, since cached modules contain the paths of their imports. */
const fileList: Plugin = {
  name: 'file-list',
  configureVitest({ experimental_defineCacheKeyGenerator: defineKey }) {
    const files = ['src', 'sandbox', 'tests'].flatMap(folder => readdirSync(folder, { encoding: 'utf8', recursive: true })).sort().join()
    const key = createHash('sha1').update(files).digest('hex')
    defineKey(() => key)
  },
}

/**
 * Shared modules would be hundreds of small files, for which a slow network needs long. So all that these entries import
 * lies in one file each: a module in the first one whose entries all import it.
 */
const FILES = {
  base: ['src/main.ts', 'hybrid/html/noFeelCode.ts'],
  signIn: ['hybrid/html/noFeelCode.ts'],
  first: ['src/main.ts'],
  menu: ['src/packageOrder/pages/goodsList/goodsList.vue'],
  checkout: ['src/packageOrder/pages/orderSubmit/orderSubmit.vue'],
}

/** All modules that an entry imports, with what these import. */
const imported = new Map<string, Set<string>>()
function importedBy(entry: string, graph: Rolldown.ChunkingContext): Set<string> {
  const known = imported.get(entry)
  if (known) return known
  const start = fileURLToPath(new URL(entry, import.meta.url))
  const modules = new Set([start])
  // this also visits what it adds
  for (const module of modules) graph.getModuleInfo(module)?.importedIds.forEach(id => modules.add(id))
  // these run, or style the whole window, as soon as they are loaded
  for (const module of modules) {
    if (module === start || module.includes('/hybrid/')) modules.delete(module)
  }
  imported.set(entry, modules)
  return modules
}
const files = Object.entries(FILES).map(([file, entries]) => ({
  debugName: file,
  name: (id: string, graph: Rolldown.ChunkingContext) => entries.every(entry => importedBy(entry, graph).has(id)) ? file : null,
}))

// in tests the phone is on a journey, so that a time which depends on its zone is found
if (process.env.VITEST) process.env.TZ ??= 'America/New_York'

export default defineConfig({
  resolve: { alias },
  plugins: [
    // pictures aren't bundled, since they come from the back end
    vue({ template: { transformAssetUrls: false } }),
    components({ dirs: [], dts: false, resolvers: [VantResolver({ importStyle: !process.env.VITEST && 'css' })] }),
    !process.env.VITEST && sandbox(),
    served,
    commit,
    firstPicture,
    wholeScripts,
    fileList,
    checkSettings,
  ],
  css: { postcss: { plugins: [rpx, ownFonts, oldWebViews] } },
  // only reachable from this machine
  server: { port: 5173, host: '127.0.0.1' },
  // would add `vary: origin`, with which a browser keeps a fetched script and an imported one apart
  preview: { cors: false },
  // found too late otherwise, so that the app would reload while it is used
  optimizeDeps: { include: ['vant/es', 'vant/es/*/style/index', 'leaflet', 'dompurify', 'dayjs', '@vant/touch-emulator'] },
  define: { __VUE_OPTIONS_API__: 'false' },
  build: {
    // the oldest web views; the `lib` in tsconfig.json fits them
    target: ['ios15.5', 'chrome105'],
    modulePreload: {
      // it would run only after the files that it is to load early
      polyfill: false,
      // a script that imports no other isn't in its own list; those made of styles alone don't exist
      resolveDependencies: (file, listed, { hostType }) => hostType === 'js' && !listed.length && file in written ? [file] : listed,
    },
    chunkSizeWarningLimit: 700,
    license: { fileName: 'licences.md' },
    // the copy of the page for the test environment isn't part of a release
    rolldownOptions: {
      input: ['index.html', 'hybrid/html/noFeelCode.html', ...(process.env.VITE_TEST_BUILD ? ['hybrid/html/noFeelCodeTest.html'] : [])],
      output: { codeSplitting: { groups: files } },
    },
  },
  test: {
    environment: 'happy-dom',
    projects: [
      // small files that share a window, since making one for each takes longer than their tests
      { extends: true, test: { name: 'rules', include: ['{src,sandbox}/**/*.test.ts'], isolate: false } },
      { extends: true, test: { name: 'stories', include: ['tests/**/*.test.ts'] } },
    ],
    setupFiles: ['tests/setup.ts'],
    restoreMocks: true,
    testTimeout: 120000,
    pool: 'threads',
    experimental: { fsModuleCache: true },
  },
})
