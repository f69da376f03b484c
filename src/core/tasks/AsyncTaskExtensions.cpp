/*
 * Keeps a list of the runs in progress, found by owner and by a key made of owner and method. Run
 * cancels the entry of the same key, adds a new one and starts Watch, which awaits the function,
 * logs its error and takes the entry out. Cancel takes it out earlier, so Watch must check that
 * the entry it finds is its own.
 */
#include "core/tasks/AsyncTaskExtensions.h"

#include "core/log/zoLog.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Component.h"

namespace orvanta {

namespace {

struct KeyedRun {
    Handle<RefCounted> owner;
    int32_t key;
    CancellationSource source;
};

std::vector<KeyedRun>& Runs() // few at any time: each leaves when it ends
{
    static std::vector<KeyedRun> runs;
    return runs;
}

// Cut to 32 bits, so different owners may share a key; Find therefore compares the owner too.
int32_t Combined(const RefCounted* owner, size_t method) {
    return static_cast<int32_t>(method * 31 + std::hash<const void*>()(owner));
}

auto Find(const RefCounted* owner, int32_t key) {
    return std::ranges::find_if(Runs(), [&](const KeyedRun& run) { return run.key == key && run.owner == owner; });
}

} // namespace

bool AsyncTaskExtensions::IsRunning(const RefCounted* owner, int32_t key) {
    return Find(owner, key) != Runs().end();
}

void AsyncTaskExtensions::Cancel(const RefCounted* owner, size_t method) {
    if (owner == nullptr) {
        zoLog::Warn("owner", "Owner cannot be null for TryGetHandle.");
        return;
    }
    if (const auto found = Find(owner, Combined(owner, method)); found != Runs().end()) {
        // A copy, since the erase ends the entry that the iterator points to.
        CancellationSource source = found->source;
        // This comes first: what hears of the cancellation may start the next run.
        Runs().erase(found);
        CancelAndDispose(source);
    }
}

AsyncTaskExtensions::Started AsyncTaskExtensions::Run(RefCounted* owner, size_t method,
                                                      std::initializer_list<CancellationToken> tokens,
                                                      Function function) {
    if (owner == nullptr) {
        zoLog::Warn("owner", "Owner cannot be null for RunTask.");
        return {0, Task<>::Done()};
    }
    Cancel(owner, method);
    // Tokens from the caller take the place of the component's destroy token, which is used when
    // none are given.
    auto* component = tokens.size() == 0 ? As<Component>(owner) : nullptr;
    const CancellationSource source = component != nullptr ? CancellationSource::Create({component->DestroyToken()})
                                                           : CancellationSource::Create(tokens);
    const int32_t key = Combined(owner, method);
    // Listed before Watch begins: a function that ends without waiting must have its entry there
    // to remove, or it would count as running afterwards.
    Runs().push_back({owner, key, source});
    return {key, Watch(owner, key, source.Token(), std::move(function))};
}

// The owner and the function live in the coroutine's frame, so the raw pointer and the parameter
// captured in the function stay valid while it runs.
Task<> AsyncTaskExtensions::Watch(Ref<RefCounted> owner, int32_t key, CancellationToken token, Function function) {
    try {
        co_await function(token);
    } catch (...) {
        // Cancellation is an expected end and isn't logged.
        if (!IsCancellation(std::current_exception())) {
            zoLog::Error(std::current_exception());
        }
    }
    // A newer run of the same method stays.
    if (const auto found = Find(owner.get(), key); found != Runs().end() && found->source.Token() == token) {
        found->source.Dispose();
        Runs().erase(found);
    }
}

Task<> AsyncTaskUtils::NextFrame() {
    co_await Frame::Next();
}

} // namespace orvanta
