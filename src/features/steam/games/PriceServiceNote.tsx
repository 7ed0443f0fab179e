import { canReadSteamStore, hasPriceService } from '@/services/steam/steamApiClient'

/** Explains which prices aren't updated and, if no game data can be fetched at all, what to do. */
export const PriceServiceNote = ({ className = '' }: { className?: string }) =>
  !hasPriceService() && (
    <p className={`text-faint text-label ${className}`}>
      未接入价格服务，各区价格和史低不会更新。
      {canReadSteamStore()
        ? '库中游戏的中国区价格在「Steam 游戏库存」里点「同步元数据」时更新。'
        : '游戏名称、价格和元数据只能在手机应用中获取，并需在「代理设置」中启用代理、选择「跟随系统」。'}
    </p>
  )
