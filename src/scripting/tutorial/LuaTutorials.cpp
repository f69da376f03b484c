#include "scripting/tutorial/LuaTutorials.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

static constexpr std::string_view FromResourcesPrefs = "LUA_TUTORS_FROM_RESOURCES";

bool LuaTutorials::LoadFromResources() {
    return PlatformHelper::IsEditor() && StaticDependenciesHolder::StoredPrefsManager->GetInt(FromResourcesPrefs) > 0;
}

void LuaTutorials::SetLoadFromResources(bool isOn) {
    StaticDependenciesHolder::StoredPrefsManager->SetInt(FromResourcesPrefs, isOn ? 1 : 0);
}

std::string LuaTutorials::LoadLuaTutorFromResources() {
    const std::string path = Application::DataFolder() + "/Resources/Tutorials.lua";
    const std::optional<Bytes> text = Files::Read(path);
    if (!text) throw InvalidOperationError("There is no file " + path);
    return {text->begin(), text->end()};
}

static const RegisteredService<LuaTutorials> service;

} // namespace orvanta
