/** Replies to each message with the result and the message's `id`. Exceptions reach the page as `error` events. */
export const handleRequests = <Request, Reply extends object>(handle: (request: Request) => Reply) =>
  addEventListener('message', ({ data }: MessageEvent<Request & { id: number }>) =>
    postMessage({ ...handle(data), id: data.id }),
  )
