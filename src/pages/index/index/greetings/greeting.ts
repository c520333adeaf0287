import { Model } from '@/shell/model'

/** Something that opens over the home tab by itself. Only the queue (`greetings.ts`) opens it. */
export abstract class Greeting extends Model {
  shown = false

  /** Finds out whether there is something to say at this moment. */
  abstract due(): boolean | Promise<boolean>

  open(): void { this.shown = true }
  close(): void { this.shown = false }
}
