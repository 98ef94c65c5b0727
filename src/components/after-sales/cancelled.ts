import { shallowRef } from 'vue'

/** The application that was cancelled last. The lists of applications drop it. */
export const cancelledWorkOrder = shallowRef<{ WorkOrderID: number }>()
