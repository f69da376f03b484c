// The framing of the realtime hub, for both ends. One message of the stream is one MessagePack array of four: kind,
// call number, method id, payload. The payload is the encoded argument or result itself and takes the rest of the
// message.
//
//     kind       from                                           call number             payload
//     0 call     client                                         1, 2, 3 ... a stream    the argument: nil, one, an
//     array 1 notice   client: no answer wanted; server: a broadcast  0                       the same 2 answer server
//     that of the call        the result; nil for none 3 failure  server                                         that
//     of the call        array of 2: status, text
#pragma once

#include "engine/outside/MessagePack.h"

namespace orvanta {

enum class HubFrameKind : int32_t { Call = 0, Notice = 1, Answer = 2, Failure = 3 };

struct HubFrame {
    HubFrameKind Kind = HubFrameKind::Call;
    int32_t Number = 0;
    int32_t MethodId = 0;
    BytesView Payload; // looks into the message

    static HubFrame Read(BytesView message);                                         // raises MessageError
    static MessageWriter Begin(HubFrameKind kind, int32_t number, int32_t methodId); // the payload has to follow
    static Bytes Write(HubFrameKind kind, int32_t number, int32_t methodId, BytesView payload);
};

} // namespace orvanta
