/**
 * What a native shell around the app can do beyond a browser. It puts its plug-ins on `window.nativeShell`; each may be
 * missing, and in a browser all are.
 */
interface Plugins {
  'Ostrel-App-Manage': {
    /** From then on nobody can take a picture of the app's screen. */
    disableScreenShot(): void
  }
  /** Android only; browsers and iOS ask by themselves when the thing is first used. */
  permissions: {
    request(permission: string): Promise<{ granted: string[]; refused: string[]; refusedForGood: string[] }>
    /** Opens the system's settings of this app. */
    openSettings(): void
  }
  runtime: {
    /** Installs a newer build of the app, or of what it shows. Refuses an older one. */
    install(build: Blob): Promise<void>
    restart(): void
    quit(): void
  }
  push: {
    /** The phone's address for push messages. */
    clientId?: string
    onMessage(listener: (message: PushMessage) => void): void
    notify(message: PushMessage): void
    /** The number on the app's icon, where the push service keeps it. */
    setBadge?(count: number): void
    /** The user has tapped a notification. */
    onTap(listener: (message: PushMessage) => void): void
  }
}

export interface PushMessage {
  title?: string
  content?: string
  payload?: string
}

interface NativeShell {
  platform: 'android' | 'iOS'
  plugins: Partial<Plugins>
}

const shell = () => (globalThis as { nativeShell?: NativeShell }).nativeShell

export const nativePlugin = <Name extends keyof Plugins>(name: Name): Plugins[Name] | undefined => shell()?.plugins[name]

export const platformName = shell()?.platform ?? 'web'
