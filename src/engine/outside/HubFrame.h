// The framing of the realtime hub, for both ends. One message of the stream is one MessagePack array of four: kind,
// call number, method id, payload. The payload is the encoded argument or result itself and takes the rest of the
// message.
//
//     kind       sent by                   call number                  payload
//     0 call     the client                1, 2, 3 ... in each stream   the argument: nil, one, or an array of them
//     1 notice   either; nobody answers    0                            the same
//     2 answer   the server                that of the call             the result; nil for none
//     3 failure  the server                that of the call             an array of two: status, text
#pragma once

#include "engine/outside/MessagePack.h"

namespace orvanta {

enum class HubFrameKind : int32_t { Call = 0, Notice = 1, Answer = 2, Failure = 3 };

struct HubFrame {
    HubFrameKind Kind = HubFrameKind::Call;
    int32_t Number = 0;
    int32_t MethodId = 0;
    BytesView Payload; // looks into the message

    static HubFrame Read(BytesView message); // raises MessageError
    // The payload has to follow.
    static MessageWriter Begin(HubFrameKind kind, int32_t number, int32_t methodId);
    static Bytes Write(HubFrameKind kind, int32_t number, int32_t methodId, BytesView payload);
};

} // namespace orvanta
