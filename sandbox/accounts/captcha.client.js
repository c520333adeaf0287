/**
 * The widget of the captcha service. `new HumanCheck(appId, told, options).show()` calls `told` with
 * `{ ret, ticket, randstr }`; `ret` 0: passed, 1: refused, 2: closed. An application id that
 * ends in "seamless" asks nothing; all others show a puzzle.
 */
(() => {
  const LOOK = `
.human-check{position:fixed;inset:0;z-index:9000;display:grid;place-items:center;background:rgb(28 20 16/55%);font:16px/1.5 system-ui,sans-serif;color:#2c2420}
.human-check section{box-sizing:border-box;width:min(320px,92vw);padding:20px;background:#fff;border-radius:16px;text-align:center}
.human-check header{display:flex;justify-content:space-between;align-items:center;margin:-8px -8px 8px 0;font-weight:600}
.human-check button{width:44px;height:44px;font-size:22px;color:#6e635c;background:none;border:0}
.human-check .scene{position:relative;height:150px;margin-bottom:16px;overflow:hidden;background:linear-gradient(#cfe9f5,#fff6d9 70%,#9ccf8a 70%);border-radius:12px}
.human-check i{position:absolute;top:52px;width:46px;height:46px;border-radius:12px 12px 23px 23px}
.human-check .hole{background:rgb(44 36 32/45%)}.human-check .piece{background:#ffd24a;border:3px solid #fff;box-sizing:border-box;box-shadow:0 2px 8px rgb(0 0 0/30%)}
.human-check input{width:100%;height:44px;margin:0;accent-color:#ffd24a}
.human-check p{min-height:24px;margin:0;font-size:14px;color:#6e635c}`

  async function ask(path, body = {}) {
    try {
      const answer = await fetch(`/captcha/${path}`, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) })
      return await answer.json()
    } catch {
      return { code: 0, message: '网络不给力，请稍后重试' }
    }
  }

  globalThis.HumanCheck = class {
    constructor(appId, told) {
      Object.assign(this, { appId, told })
    }

    async show() {
      if (!this.appId.endsWith('seamless')) return this.showPuzzle()
      const { code, data } = await ask('check')
      this.told(Number(code) === 200 ? { ret: 0, ...data } : { ret: 1 })
    }

    async showPuzzle() {
      const cover = document.createElement('div')
      cover.className = 'human-check'
      cover.innerHTML = `<style>${LOOK}</style><section role="dialog"><header>拖动滑块完成拼图<button aria-label="关闭验证">×</button></header><div class="scene"><i class="hole"></i><i class="piece"></i></div><input type="range" min="0" max="100" value="0" aria-label="拖动滑块"><p></p></section>`
      const [hole, piece, slider, words] = ['.hole', '.piece', 'input', 'p'].map(part => cover.querySelector(part))
      const left = percent => `calc((100% - 46px) * ${percent / 100})`
      const gone = new AbortController()
      const end = result => {
        cover.remove()
        gone.abort()
        this.told(result)
      }
      const leave = () => end({ ret: 2 })
      addEventListener('popstate', leave, { signal: gone.signal })
      let puzzle
      const begin = async () => {
        const { data, message } = await ask('puzzle')
        puzzle = data
        hole.style.left = left(puzzle?.place ?? 0)
        slider.value = 0
        piece.style.left = 0
        if (!puzzle) words.textContent = message
      }
      slider.oninput = () => { piece.style.left = left(slider.value) }
      slider.onchange = async () => {
        const { code, data, message } = await ask('solve', { id: puzzle?.id, place: slider.value })
        if (Number(code) === 200) return end({ ret: 0, ...data })
        words.textContent = message
        void begin()
      }
      cover.querySelector('button').onclick = leave
      const screen = document.querySelector('.phone') ?? document.body
      screen.append(cover)
      await begin()
    }
  }
})()
