/*
 * Declares the chat client that stands between HalvexGameChat and the hub. It owns the message
 * repositories of both chats, while the logger, hub and signal bus are borrowed. Sends and history
 * loads update the matching repository as well as returning their result, so a caller need not
 * store the answer. The object listens on the bus from construction until Dispose is called.
 */
#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/hub/HalvexChatRepository.h"
#include "net/hub/HalvexSafeHubResult.h"

namespace orvanta {

class ChatNewGlobalMessageFromServerSignal;
class ChatNewSquadMessageFromServerSignal;
class HalvexSafeHub;
class SignalBus;

// Chat calls to the realtime server. Our own messages show at once, and go again when they could not be sent.
class HalvexGameChatClient {
public:
    // The awaited result can be an error, so check IsError before reading the value.
    template <class T> using Result = Task<HalvexSafeHubResult<T>>;

    HalvexGameChatClient(LoggerOf<HalvexGameChatClient>& logger, HalvexSafeHub& hub, SignalBus& signalBus);
    void Dispose();

    // Public because HalvexGameChat reads and clears them directly. The squad and global methods
    // each work on their own one, so clearing one chat leaves the other alone.
    HalvexChatRepository RepositorySquad, RepositoryGlobal;

    Result<Halvex::ChatAddMessageResponse> SendMessageToGlobalChat(Halvex::ChatAddMessageRequest request,
                                                                   CancellationToken token);
    Result<Halvex::ChatAddMessageResponse> SendMessageToSquadChat(Halvex::ChatAddMessageRequest request,
                                                                  CancellationToken token);
    Result<Halvex::ChatHistoryResponse> ChatGlobalChatHistory(Halvex::ChatHistoryRequest request,
                                                              CancellationToken token);
    Result<Halvex::ChatHistoryResponse> ChatSquadHistory(Halvex::ChatHistoryRequest request, CancellationToken token);
    Result<Halvex::TranslateMessageResponse> Translate(Halvex::TranslateMessageRequest request,
                                                       CancellationToken token);

private:
    // The template bodies are in the .cpp, which works because only methods there use them; a call
    // from another file would not link without an explicit instantiation.
    template <class Signal, class AddCall>
    Result<Halvex::ChatAddMessageResponse> SendMessage(Halvex::ChatAddMessageRequest request,
                                                       HalvexChatRepository& repository, const AddCall& call,
                                                       CancellationToken token);
    Result<Halvex::ChatHistoryResponse> TakeHistory(Halvex::ChatHistoryRequest request,
                                                    HalvexChatRepository& repository,
                                                    Result<Halvex::ChatHistoryResponse> call);
    template <class Signal>
    void OnNewMessage(const Halvex::ChatAddMessageResponse& response, HalvexChatRepository& repository);
    void OnChatNewSquadMessageSignal(const ChatNewSquadMessageFromServerSignal& signal);
    void OnChatNewGlobalMessageSignal(const ChatNewGlobalMessageFromServerSignal& signal);

    // References, not owned: all three must outlive this client and its running tasks.
    Logger& _logger;
    HalvexSafeHub& _hub;
    SignalBus& _signalBus;
};

} // namespace orvanta
