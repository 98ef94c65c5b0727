import { shallowRef } from 'vue'

/** The application that was cancelled last. The list of those that go on drops it. */
export const cancelledWorkOrder = shallowRef<{ WorkOrderID: number }>()
