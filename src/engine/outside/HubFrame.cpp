/*
 * Keeps reading and writing of a hub message in one order, which matters because the parts carry
 * no names.
 */
#include "engine/outside/HubFrame.h"

namespace orvanta {

HubFrame HubFrame::Read(BytesView message) {
    MessageReader reader(message);
    if (reader.Array() != 4) throw MessageError("a message of the hub has four parts");
    HubFrame frame;
    ReadMessage(reader, frame.Kind);
    ReadMessage(reader, frame.Number);
    ReadMessage(reader, frame.MethodId);
    // Left undecoded, as only the method's handler knows its type.
    frame.Payload = reader.Rest();
    return frame;
}

MessageWriter HubFrame::Begin(HubFrameKind kind, int32_t number, int32_t methodId) {
    MessageWriter writer;
    // Announces four parts though three follow here; the caller has to add exactly one encoded
    // value.
    writer.Array(4);
    WriteMessage(writer, kind);
    writer.Signed(number);
    writer.Signed(methodId);
    return writer;
}

Bytes HubFrame::Write(HubFrameKind kind, int32_t number, int32_t methodId, BytesView payload) {
    MessageWriter writer = Begin(kind, number, methodId);
    writer.Raw(payload);
    return writer.Take();
}

} // namespace orvanta
