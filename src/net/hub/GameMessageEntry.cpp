/*
 * Reads a chat text as JSON into a ChatMessage; bad JSON, anything but a dictionary, or unreadable
 * fields give null.
 */
#include "net/hub/GameMessageEntry.h"

#include "engine/base/text/Json.h"
#include "sync/records/ChatMessage.h"

namespace orvanta {

Ref<ChatMessage> GameMessageEntry::ToSyncDataChatMessage() {
    Value data;
    if (!Json::TryRead(MessageEntry.Message.value_or(""), data) || !data.AsDictionary()) return nullptr;
    auto message = New<ChatMessage>();
    try {
        ReadFields(*data.AsDictionary(), *message);
    } catch (const Error&) { // other players' clients write these
        return nullptr;
    }
    // Set last, so a half-read message never points to its entry.
    message->HalvexGameMessageEntry = this;
    return message;
}

} // namespace orvanta
