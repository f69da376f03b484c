/*
 * Replaces the script code of the running game with a new build. Run starts a loop that polls two
 * keys; when both are down, Load asks the server, takes the hash from its answer, loads the code
 * kept under that hash and starts the scripts with it. The shared flag _isLoading keeps the loop
 * from beginning another load meanwhile, and _life ends the loop together with the object.
 */
#include "scripting/lua/ReloadLuaHelper.h"

#include "app/managers/MessagesManager.h"
#include "app/start/Installers.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/outside/WebRequest.h"
#include "engine/ui/input/Input.h"
#include "scripting/lua/LuaCodeLoader.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

ReloadLuaHelper::ReloadLuaHelper(Lazy<MessagesManager>& messagesManager, LoggerOf<ReloadLuaHelper>&)
    : _messagesManager(messagesManager) {}

ReloadLuaHelper::~ReloadLuaHelper() {
    _life.Cancel();
}

void ReloadLuaHelper::Run() {
    // Nobody awaits the loop; it runs until _life is cancelled.
    if (PlatformHelper::IsEditor()) CheckHotkeysInput().Forget();
}

// The program may end during a wait: then nothing of this object is there any more.
Task<> ReloadLuaHelper::CheckHotkeysInput() {
    // The token is copied into the coroutine, because _life itself goes with the object.
    const CancellationToken life = _life.Token();
    // Looks every half second of real time, so it works while the game's time stands still. Both
    // keys have to be down at that moment: a short press between two looks goes unseen.
    while (!co_await Frame::Delay(_delay, TimeKind::Real, life).Quietly()) {
        if (_isLoading || !Input::Key(KeyCode::P) || !Input::Key(KeyCode::L)) continue;
        _messagesManager.Get().ShowMessage("Loading...", MessageDetailsType::Normal);
        const LoadLuaResult result = co_await Load();
        // Load is given no token of this object, so it may finish after the object has gone. This
        // check has to come before a member is touched.
        if (life.IsCancelled()) co_return;
        if (result.Success())
            _messagesManager.Get().ShowMessage(Format("Lua Code Successfully Reloaded \n md5: {0}", result.Md5),
                                               MessageDetailsType::Normal);
        else
            _messagesManager.Get().ShowMessage(result.Error, MessageDetailsType::Critical);
    }
}

Container* ReloadLuaHelper::GetContainer() {
    const auto* installer = SceneObject::FindComponent<MainInstaller>(Search::ActiveOnly);
    return installer ? &installer->GetContainer() : nullptr;
}

Task<LoadLuaResult> ReloadLuaHelper::Load() {
    _isLoading = true;
    LoadLuaResult result = co_await LoadLuaCode(GetContainer(), {});
    _isLoading = false;
    co_return result;
}

Task<LoadLuaResult> ReloadLuaHelper::LoadLuaCode(Container* container, CancellationToken cancellation) {
    const auto begun = std::chrono::steady_clock::now();
    LoadLuaResult result;
    // Gives back a copy of the result, so a hash found before the failure stays in it.
    const auto failed = [&result](std::string error) {
        result.Error = std::move(error);
        return result;
    };
    WebRequest request("GET", StartSettings::Text("lua_server", "http://127.0.0.1:3000") + "/reload_lua");
    co_await request.SendOrThrow(cancellation);
    if (cancellation.IsCancelled()) co_return failed("Cancelled");
    const std::string answer = request.Text();
    constexpr std::string_view mark = "md5: ";
    // The last mark counts: "done, md5: ab12" gives ab12. An answer without the mark is taken
    // whole as the hash.
    const size_t last = answer.rfind(mark);
    result.Md5 = last == answer.npos ? answer : answer.substr(last + mark.size());
    if (result.Md5.empty()) co_return failed("Can't get md5 for lua code");

    // The loader wants a config part, so one is made here, with its path and its hash both taken
    // from the answer.
    const auto part = New<ConfigData>();
    part->config_url = "/configs/" + result.Md5 + "/lua_code_compiled_v3.json";
    part->md5 = result.Md5;
    if (!container) co_return failed("Container is null");
    const Ref<LuaCodeLoader> loader = container->Make<LuaCodeLoader>();
    const std::string code = co_await loader->LoadLuaCode(part, cancellation);
    container->Get<LuaHelper>().Init(code, "");
    const std::chrono::duration<float> spent = std::chrono::steady_clock::now() - begun;
    // Fractions are dropped: 2.9 seconds count as 2.
    result.Duration = std::floor(spent.count());
    co_return result;
}

static const RegisteredService<ReloadLuaHelper> service;

} // namespace orvanta
