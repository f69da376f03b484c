#pragma once

#include "net/messages/SystemRequest.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

struct SyncQueueActiveTransportRequest {
    Ref<SystemRequest> Request = New<SystemRequest>();
    Halvex::TraceId TraceId;
    bool AdviseCacheFlush = false;
};
BOOST_DESCRIBE_STRUCT(SyncQueueActiveTransportRequest, (), (Request, TraceId, AdviseCacheFlush))

enum class SyncQueueActiveTransportResponseType : int32_t {
    // The request is accepted, and there is no answer of the game server.
    // The JSON text of the game server is in Data.
    HalvexOk = 0,
    TsServerResponse = 1
};
BOOST_DESCRIBE_ENUM(SyncQueueActiveTransportResponseType, HalvexOk, TsServerResponse)

struct SyncQueueActiveTransportResponse {
    SyncQueueActiveTransportResponseType ResponseType{};
    std::optional<Bytes> Data;
};
BOOST_DESCRIBE_STRUCT(SyncQueueActiveTransportResponse, (), (ResponseType, Data))

// Is the body of an HTTP request that takes this road.
struct SyncQueueTransportRequest {
    std::optional<Bytes> Data;
    std::optional<std::string> TraceId;
};
BOOST_DESCRIBE_STRUCT(SyncQueueTransportRequest, (), (Data, TraceId))

struct SyncQueueTransportResponse {
    std::optional<Bytes> Data;
};
BOOST_DESCRIBE_STRUCT(SyncQueueTransportResponse, (), (Data))

} // namespace orvanta::Halvex
