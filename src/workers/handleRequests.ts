/** Answers each message under its number, one after the other. An error reaches the page as the worker's own. */
export const handleRequests = <Request, Reply extends object>(answer: (request: Request) => Reply) =>
  addEventListener('message', ({ data }: MessageEvent<Request & { id: number }>) =>
    postMessage({ ...answer(data), id: data.id }),
  )
