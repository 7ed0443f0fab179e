import { hasPriceService } from '@/services/steam/steamApiClient'

/** Says why regional prices stay as they are. */
export const PriceServiceNote = ({ className = '' }: { className?: string }) =>
  !hasPriceService() && <p className={`text-faint text-label ${className}`}>未接入价格服务，各区价格和史低不会更新。</p>
