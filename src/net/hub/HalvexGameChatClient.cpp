/*
 * Sends chat messages, loads history and takes in messages pushed by the server, keeping one
 * repository per chat up to date. A sent message is filed under its nonce before the server
 * answers, then replaced or removed under that same nonce. Pushed messages arrive as "FromServer"
 * signals on the bus, are filed, and go out again as the signals that tell of a new message. Both
 * paths change the repository before they fire, so a listener that reads it finds the message
 * there.
 */
#include "net/hub/HalvexGameChatClient.h"

#include "app/signals/ChatSignals.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "net/hub/HalvexSafeHub.h"

namespace orvanta {

using namespace Halvex;

// The repositories are members, so they exist before this body subscribes and a signal can be
// filed from the first moment. The bus is given this object's address, so the client must stay
// where it is while subscribed.
HalvexGameChatClient::HalvexGameChatClient(LoggerOf<HalvexGameChatClient>& logger, HalvexSafeHub& hub,
                                           SignalBus& signalBus)
    : _logger(logger)
    , _hub(hub)
    , _signalBus(signalBus) {
    _signalBus.Subscribe<ChatNewSquadMessageFromServerSignal>(this, &HalvexGameChatClient::OnChatNewSquadMessageSignal);
    _signalBus.Subscribe<ChatNewGlobalMessageFromServerSignal>(this,
                                                               &HalvexGameChatClient::OnChatNewGlobalMessageSignal);
}

// Takes back both subscriptions of the constructor. No destructor here does it, so the owner has
// to call this before the client goes away.
void HalvexGameChatClient::Dispose() {
    _signalBus.TryUnsubscribe<ChatNewSquadMessageFromServerSignal>(this,
                                                                   &HalvexGameChatClient::OnChatNewSquadMessageSignal);
    _signalBus.TryUnsubscribe<ChatNewGlobalMessageFromServerSignal>(
        this, &HalvexGameChatClient::OnChatNewGlobalMessageSignal);
}

// Signal and AddCall are all that differ between the chats. The request is taken by value because
// the coroutine outlives the wrapper that called it; the repository and the call are references
// into this client and the hub, which must both outlive the task. request.Message must be set, as
// it is dereferenced without a check.
template <class Signal, class AddCall>
HalvexGameChatClient::Result<ChatAddMessageResponse>
HalvexGameChatClient::SendMessage(ChatAddMessageRequest request, HalvexChatRepository& repository, const AddCall& call,
                                  CancellationToken token) {
    // The nonce is the link between the local entry and the answer. With nonce "a1", the entry is
    // added under "a1"; an error removes "a1", and an accepted message replaces it.
    const std::string nonce = request.Nonce.value_or("");
    // Done before the wait, so the message is in the repository while the request is still on its
    // way.
    repository.AddMessage(New<GameMessageEntry>(*request.Message), nonce);
    const auto result = co_await call(request, std::move(token));
    if (result.IsError()) {
        repository.RemoveMessageByNonce(nonce);
        _logger.Write(LogLevel::Error, "Error while sending a message", result.GetError());
    } else if (result.GetValue().Message) {
        // The server's version takes over from the local one, and the repository and the signal
        // share this one entry. An answer without a Message leaves the local entry in place and
        // fires nothing.
        const auto accepted = New<GameMessageEntry>(*result.GetValue().Message);
        repository.ReplaceMessage(accepted, nonce);
        _signalBus.Fire(Signal{accepted});
    }
    co_return result;
}

// Waits for a call that its caller has already made; the request is kept only to be written to the
// log on failure. After an error the repository stays as it was.
HalvexGameChatClient::Result<ChatHistoryResponse> HalvexGameChatClient::TakeHistory(ChatHistoryRequest request,
                                                                                    HalvexChatRepository& repository,
                                                                                    Result<ChatHistoryResponse> call) {
    const auto result = co_await call;
    if (result.IsError()) {
        _logger.Write(LogLevel::Error, result.GetError(), "Error getting history {0}", Json::WriteRecord(request));
    } else {
        repository.AddHistory(result.GetValue());
    }
    co_return result;
}

HalvexGameChatClient::Result<ChatAddMessageResponse>
HalvexGameChatClient::SendMessageToGlobalChat(ChatAddMessageRequest request, CancellationToken token) {
    return SendMessage<ChatNewGlobalMessageSignal>(std::move(request), RepositoryGlobal,
                                                   _hub.ChatGlobalChatAddMessageAsync, std::move(token));
}

HalvexGameChatClient::Result<ChatAddMessageResponse>
HalvexGameChatClient::SendMessageToSquadChat(ChatAddMessageRequest request, CancellationToken token) {
    return SendMessage<ChatNewSquadMessageSignal>(std::move(request), RepositorySquad, _hub.ChatSquadAddMessageAsync,
                                                  std::move(token));
}

HalvexGameChatClient::Result<ChatHistoryResponse>
HalvexGameChatClient::ChatGlobalChatHistory(ChatHistoryRequest request, CancellationToken token) {
    _logger.Write(LogLevel::Debug, nullptr, "Loading global chat history {0}", request.Amount);
    // Made in a statement of its own, before the request is moved below. Inside one argument list
    // the order of evaluation is not fixed, and the hub could be given a request already moved
    // from.
    auto call = _hub.ChatGlobalChatHistoryAsync(request, std::move(token));
    return TakeHistory(std::move(request), RepositoryGlobal, std::move(call));
}

HalvexGameChatClient::Result<ChatHistoryResponse> HalvexGameChatClient::ChatSquadHistory(ChatHistoryRequest request,
                                                                                         CancellationToken token) {
    _logger.Write(LogLevel::Debug, nullptr, "Loading squad chat history {0}", request.Amount);
    auto call = _hub.ChatSquadHistoryAsync(request, std::move(token));
    return TakeHistory(std::move(request), RepositorySquad, std::move(call));
}

HalvexGameChatClient::Result<TranslateMessageResponse> HalvexGameChatClient::Translate(TranslateMessageRequest request,
                                                                                       CancellationToken token) {
    // Touches neither repository; applying the translation to an entry is up to the caller.
    return _hub.TranslateMessageAsync(std::move(request), std::move(token));
}

// The push counterpart of SendMessage. A response without a message is dropped, with nothing filed
// and nothing fired.
template <class Signal>
void HalvexGameChatClient::OnNewMessage(const ChatAddMessageResponse& response, HalvexChatRepository& repository) {
    if (!response.Message) return;
    // Files before firing, and passes the nonce along so the repository gets the same key that
    // SendMessage uses.
    repository.AddMessage(New<GameMessageEntry>(*response.Message), response.Nonce.value_or(""));
    _signalBus.Fire(Signal{New<GameMessageEntry>(*response.Message)});
}

void HalvexGameChatClient::OnChatNewSquadMessageSignal(const ChatNewSquadMessageFromServerSignal& signal) {
    OnNewMessage<ChatNewSquadMessageSignal>(signal.Response, RepositorySquad);
}

void HalvexGameChatClient::OnChatNewGlobalMessageSignal(const ChatNewGlobalMessageFromServerSignal& signal) {
    OnNewMessage<ChatNewGlobalMessageSignal>(signal.Response, RepositoryGlobal);
}

} // namespace orvanta
