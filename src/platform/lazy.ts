import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { showToast } from './dialogs'
import { firstView } from './first-view'
import { offerNewPage } from './new-version'
import { isWaitedFor } from './system'

/** A component that is loaded when it is first shown. Without a network, loading is repeated until it succeeds. */
export function lazy<Piece extends Component>(loader: AsyncComponentLoader<Piece>): Piece {
  return defineAsyncComponent({
    async loader() {
      await firstView()
      return loader()
    },
    onError(_error, retry, _fail, attempts) {
      if (attempts === 1) void tell(isWaitedFor())
      setTimeout(retry, 2000)
    }
  })
}

async function tell(isWanted: boolean): Promise<void> {
  if (!(await offerNewPage()) && isWanted) showToast('未连接到服务器')
}
