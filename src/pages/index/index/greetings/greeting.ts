import { Model } from '@/shell/model'

/** A pop-up of the home tab that opens by itself. Only `greetings.ts` opens it. */
export abstract class Greeting extends Model {
  shown = false

  /** Whether there is something to show now. */
  abstract due(): boolean | Promise<boolean>

  open(): void { this.shown = true }
  close(): void { this.shown = false }
}
