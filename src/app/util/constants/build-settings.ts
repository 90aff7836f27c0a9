/**
 * Which servers this build talks to. The server that delivers the app also answers it, so everything
 * follows from the page's own address: plain http is a server on the developer's desk and means a debug
 * build, https a released one.
 */
const page = pageAddress();

export class FbConfig {
  static readonly DEBUG = page.protocol === 'http:';

  static readonly DEBUG_PROTOCOL = 'http';
  static readonly DEBUG_IADS_HOSTNAME = page.hostname;
  static readonly DEBUG_HTTP_PORT = Number(page.port || 80);

  static readonly PRD_PROTOCOL = 'https';
  static readonly PRD_HTTPS_PORT = Number(page.port || 443);
  static readonly PRD_IMAGE_HOSTNAME = page.hostname;
  static readonly PRD_MEDIA_HOSTNAME = page.hostname;

  /** The three that the server options page may change while the app runs. */
  static selectedProtocol = page.protocol.replace(':', '');
  static selectedHost = page.hostname;
  static selectedPort: string | number = page.port || (page.protocol === 'http:' ? 80 : 443);

  static readonly SERVER_OPTIONS: readonly { ia: string }[] = [{ ia: page.hostname }];

  /** Lets debug lines through to the system log. */
  static SYSTEM_DEBUG_LOG = false;

  /** Where pages, pictures and videos come from, without a trailing slash. */
  static readonly MEDIA_BASE_URL = page.origin;

  static getUsdsBaseUrl(): string {
    return page.host;
  }
}

/** Statements are also tested outside a browser, where no page stands around them. */
function pageAddress(): URL {
  const href = globalThis.location?.href;
  return new URL(href?.startsWith('http') ? href : 'http://localhost:8100');
}
