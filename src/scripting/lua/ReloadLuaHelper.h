#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class MessagesManager;
template <class T> class LoggerOf;

struct LoadLuaResult {
    std::string Error; // empty on success
    std::string Md5;
    float Duration = 0; // whole seconds
    bool Success() const { return Error.empty(); }
};

// For developers: P and L held in the editor fetch freshly built main code from the server of the developer's machine
// (the setting "lua_server") and run it in the playing game.
class ReloadLuaHelper {
public:
    ReloadLuaHelper(Lazy<MessagesManager>& messagesManager, LoggerOf<ReloadLuaHelper>& logger);
    ~ReloadLuaHelper();

    void Run(); // in the editor only
    Task<> CheckHotkeysInput();
    static Container* GetContainer(); // of the scene; none without an installer
    static Task<LoadLuaResult> Load();
    static Task<LoadLuaResult> LoadLuaCode(Container* container, CancellationToken cancellation);

private:
    static inline bool _isLoading = false;

    Lazy<MessagesManager>& _messagesManager;
    CancellationSource _life = CancellationSource::Create();
    float _delay = 0.5f;
};

} // namespace orvanta
