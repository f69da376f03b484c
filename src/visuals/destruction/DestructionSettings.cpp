#include "visuals/destruction/DestructionSettings.h"

#include "engine/scene/Resources.h"

namespace orvanta {

static const Registered<DestructionSettings> registeredSettings;
static const Registered<DestructionConfig> registeredConfig;

DestructionSettings* DestructionSettings::Instance() {
    static Handle<DestructionSettings> _instance;
    if (!_instance) _instance = Resources::Load<DestructionSettings>("DestructionSettings");
    return _instance.Get();
}

std::optional<std::string> DestructionSettings::GetEffectPrefabName(DestructionConfig::EffectType type, int32_t level,
                                                                    int32_t pointLevel) const {
    const auto found = std::ranges::find(Effects, type, &DestructionTypeSettings::Type);
    if (found == Effects.end() || found->Stages.empty() || level < pointLevel) return {};
    return found->Stages[std::min(size_t(level - pointLevel), found->Stages.size() - 1)];
}

} // namespace orvanta
