// The part of the sync queue that keeps unsent commands for the next start.

#include "sync/queue/SyncQueue.h"
#include "core/io/CoreCryptoUtils.h"
#include "core/log/zoLog.h"
#include "engine/base/Describe.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "net/messages/SystemRequest.h"
#include "sync/queue/ISyncQueueHost.h"

namespace orvanta {

// Built from Player(), not from the host's present user: while FollowPlayer flushes, this still
// names the file of the player who is leaving.
std::string SyncQueue::ActionsPath() const {
    return Application::DataFolder() + "/actions_v3." + Core::CryptoUtils::GetMd5FromString(Player()) + ".json";
}

Task<> SyncQueue::FlushActions(std::optional<std::vector<ActionType>> skipTypes) {
    if (DoNotFlushActions) co_return;
    // Cleared before the write, so a failed write is not repeated at the next tick but waits for
    // another command or flush.
    _hasUnstoredActions = false;
    try { // at once: the program may end with this frame
        StoreActions(skipTypes ? *skipTypes : std::vector{ActionType::server});
    } catch (...) {
        _logger.Write(LogLevel::Error, "Error during flushing actions", std::current_exception());
    }
}

void SyncQueue::StoreActions(const std::vector<ActionType>& skipTypes) {
    _logger.Write(LogLevel::Trace, nullptr, "===FlushActions=== actions.Count = {0}", _actionsQueue.size());
    // The batch has a list of its own with shared records, so erasing from it below leaves the
    // queue whole.
    const Ref<SystemRequest> request = _actionsQueue.empty() ? nullptr : BatchActions(false);
    // An empty queue overwrites what was stored, so answered commands do not come back at the next
    // start.
    if (!request || request->Actions.empty()) return _host.Save(ActionsPath(), {});
    request->UserId = Player();

    std::erase_if(request->Actions, [&](const Ref<Dictionary>& record) {
        const std::string cmd = (*record)["cmd"].ToText();
        const std::optional<ActionType> type = _host.TypeOfCommand(cmd);
        // The type is the host's for this name, not that of the queue entry. A command of unknown
        // type is kept; by default one of type server is dropped and one of type user stays.
        return type && (cmd.empty() || std::ranges::count(skipTypes, *type) > 0);
    });
    _host.Save(ActionsPath(), WriteFields(*request));
}

Task<Ref<SystemRequest>> SyncQueue::LoadSavedActions() {
    try {
        const std::string path = ActionsPath();
        const std::optional<Bytes> file = Files::Read(path); // only the editor keeps them in a file
        if (file && file->size() > SavedActionsFileMaxSize) co_return nullptr;
        const Value saved = _host.Load(path);
        const Dictionary* fields = saved.AsDictionary();
        if (!fields) co_return nullptr;
        auto request = New<SystemRequest>();
        ReadFields(*fields, *request);
        co_return request;
    } catch (...) {
        _logger.Write(LogLevel::Error, "Error during loading saved action", std::current_exception());
        co_return nullptr;
    }
}

} // namespace orvanta
