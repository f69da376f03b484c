// The other side of the wire, for the practice server and for tests. Handlers run on the main thread.
#pragma once

#include "engine/outside/Rpc.h"

namespace orvanta {

class RpcServer {
public:
    // The address "127.0.0.1:0" takes a free port. A taken one raises RpcError.
    explicit RpcServer(std::string_view address);
    ~RpcServer();
    int32_t Port() const;

    // A handler that raises RpcError answers with that status; any other exception is RpcCode::Unknown.
    void OnUnary(std::string path, std::function<Task<Bytes>(Bytes request, const CallHeaders& headers)> handler);

    // The stream counts as accepted with the handler's first read or write; before that it may refuse with RpcError.
    void OnStream(std::string path, std::function<Task<>(DuplexCall call)> handler);

    Task<> Shutdown();

private:
    std::shared_ptr<class RpcServerCore> _core;
};

class HubPeer : public RefCounted {
public:
    HubPeer(DuplexCall call, std::function<Task<Bytes>(int32_t methodId, Bytes payload)> handler);
    ~HubPeer() override;

    Task<> Run();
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
    // The query stands as it came, without its "?".
    std::string Verb, Path, Query;
    CallHeaders Headers;
    Bytes Body;
};

struct WebAnswer {
    int32_t Status = 200;
    CallHeaders Headers;
    Bytes Body;
    // Imitates a slow line, and 0 is as fast as it goes.
    int32_t BytesPerSecond = 0;
};

class WebServer {
public:
    // Takes an address as RpcServer does.
    explicit WebServer(std::string_view address);
    ~WebServer();
    int32_t Port() const;
    // The longest match wins.
    void On(std::string_view pathPrefix, std::function<Task<WebAnswer>(WebQuestion question)> handler);
    // As if the question came now, when it has the handlers that it waited for.
    Task<WebAnswer> AnswerAnew(WebQuestion question);

private:
    std::shared_ptr<class WebServerCore> _core;
};

} // namespace orvanta
