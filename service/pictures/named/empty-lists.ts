/*
 * Pairs each empty-list name with an emoji picture, using a single maker so that all the
 * placeholders share one layout.
 */
import { empty, type Drawing } from '../makers'

/**
 * The string passed to `empty` selects the picture, so it must be a name the maker can resolve.
 * `no_order` and `notdata_order` both use `clipboard` but are separate entries, so changing one
 * leaves the other as it was.
 */
export default {
  no_data: empty('open-file-folder'),
  no_order: empty('clipboard'),
  no_note: empty('spiral-notepad'),
  no_goods: empty('package'),
  no_follow_crop: empty('potted-plant'),
  no_invoice: empty('receipt'),
  no_evaluate: empty('star'),
  no_message: empty('speech-balloon'),
  no_like: empty('thumbs-up'),
  no_collect: empty('bookmark'),
  no_address: empty('round-pushpin'),
  no_concern: empty('red-heart'),
  no_coupon: empty('admission-tickets'),
  no_fans: empty('busts-in-silhouette'),
  no_follow: empty('bust-in-silhouette'),
  no_information: empty('newspaper'),
  no_logistics: empty('delivery-truck'),
  no_notice: empty('loudspeaker'),
  no_record: empty('ledger'),
  no_cart: empty('shopping-cart'),
  notdata_order: empty('clipboard'),
  ill_empty: empty('microscope')
} satisfies Record<string, Drawing>
