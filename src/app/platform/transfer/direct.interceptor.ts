import { type HttpInterceptorFn } from '@angular/common/http';
import { DIRECT } from './downloads';

/** Past the service worker, which would turn a missing network into an answer of its own, with status 504. */
export const direct: HttpInterceptorFn = (request, next) => next(request.clone({ setHeaders: DIRECT }));
