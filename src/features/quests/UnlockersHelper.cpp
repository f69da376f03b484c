#include "features/quests/UnlockersHelper.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

using Services = StaticDependenciesHolder;

// Scripts that say neither yes nor why not count as a yes, unless the configuration wants it otherwise.
CheckUnlockResult UnlockersHelper::CheckUnlocked(int32_t code, ConfigSections section) const {
    const auto question = New<Dictionary>(
        std::initializer_list<std::pair<std::string_view, Value>>{{"at", Services::SyncQueue->ServerTimeSec()},
                                                                  {"code", code},
                                                                  {"configSection", static_cast<int32_t>(section)}});
    const auto answer =
        Services::LuaHelper->CallFunction<CheckUnlockResult>("zo.checkUnlocked", LuaHelper::Twice(question));
    const bool saysNothing = answer && !answer->Success && !answer->Error;
    if (!answer || (saysNothing && ConfigConstants::check_unlock_with_success != 1)) return {.Success = true};
    return *answer;
}

CheckUnlockResult UnlockersHelper::CheckUnitUnlocked(int32_t code) const {
    return CheckUnlocked(code, ConfigSections::units);
}

static const RegisteredService<UnlockersHelper> service;

} // namespace orvanta
