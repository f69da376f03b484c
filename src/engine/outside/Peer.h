// The other side of the wire, for the practice server and for tests. Handlers run on the main thread.
#pragma once

#include "engine/outside/Rpc.h"

namespace orvanta {

class RpcServer {
public:
    explicit RpcServer(std::string_view address); // "127.0.0.1:0" takes a free port; RpcError when it is taken
    ~RpcServer();
    int32_t Port() const;

    // A handler that raises RpcError answers with that status; any other exception is RpcCode::Unknown.
    void OnUnary(std::string path, std::function<Task<Bytes>(Bytes request, const CallHeaders& headers)> handler);

    // The stream counts as accepted with the handler's first read or write; before that it may refuse with RpcError.
    void OnStream(std::string path, std::function<Task<>(DuplexCall call)> handler);

    Task<> Shutdown(); // breaks off what still runs

private:
    std::shared_ptr<class RpcServerCore> _core;
};

class HubPeer : public RefCounted { // the server's half of one hub connection
public:
    HubPeer(DuplexCall call, std::function<Task<Bytes>(int32_t methodId, Bytes payload)> handler);
    ~HubPeer() override;

    Task<> Run(); // until the client leaves
    void Broadcast(int32_t methodId, Bytes payload);
    void Close();

private:
    Task<> Answer(int32_t number, int32_t methodId, Bytes payload);
    static Task<> Send(Ref<StreamWriter> writer, Bytes frame);

    DuplexCall _call;
    std::function<Task<Bytes>(int32_t methodId, Bytes payload)> _handler;
    CancellationSource _closed = CancellationSource::Create();
};

struct WebQuestion {
    std::string Verb, Path, Query; // the query as it came, without its "?"
    CallHeaders Headers;
    Bytes Body;
};

struct WebAnswer {
    int32_t Status = 200;
    CallHeaders Headers;
    Bytes Body;
    int32_t BytesPerSecond = 0; // of a slow line; 0: as fast as it goes
};

class WebServer {
public:
    explicit WebServer(std::string_view address); // as RpcServer's
    ~WebServer();
    int32_t Port() const;
    // The longest match wins.
    void On(std::string_view pathPrefix, std::function<Task<WebAnswer>(WebQuestion question)> handler);
    // Asked before every handler; with false the answer is 403.
    void SetGuard(std::function<bool(const WebQuestion& question)> mayPass);
    // As if the question came now, when it has the handlers that it waited for.
    Task<WebAnswer> AnswerAnew(WebQuestion question);

private:
    std::shared_ptr<class WebServerCore> _core;
};

} // namespace orvanta
