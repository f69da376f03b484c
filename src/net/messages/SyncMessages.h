#pragma once

#include "net/messages/SystemRequest.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

struct SyncQueueActiveTransportRequest {
    Ref<SystemRequest> Request = New<SystemRequest>();
    Halvex::TraceId TraceId;
    bool AdviseCacheFlush = false; // the game server should write the player's state now
};
BOOST_DESCRIBE_STRUCT(SyncQueueActiveTransportRequest, (), (Request, TraceId, AdviseCacheFlush))

enum class SyncQueueActiveTransportResponseType : int32_t {
    HalvexOk = 0,        // accepted; there is no answer of the game server
    TsServerResponse = 1 // its JSON text is in Data
};
BOOST_DESCRIBE_ENUM(SyncQueueActiveTransportResponseType, HalvexOk, TsServerResponse)

struct SyncQueueActiveTransportResponse {
    SyncQueueActiveTransportResponseType ResponseType{};
    std::optional<Bytes> Data;
};
BOOST_DESCRIBE_STRUCT(SyncQueueActiveTransportResponse, (), (ResponseType, Data))

struct SyncQueueTransportRequest { // the body of an HTTP request that takes this road
    std::optional<Bytes> Data;
    std::optional<std::string> TraceId;
};
BOOST_DESCRIBE_STRUCT(SyncQueueTransportRequest, (), (Data, TraceId))

struct SyncQueueTransportResponse {
    std::optional<Bytes> Data;
};
BOOST_DESCRIBE_STRUCT(SyncQueueTransportResponse, (), (Data))

} // namespace orvanta::Halvex
