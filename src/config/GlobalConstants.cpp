/*
 * Works out the values that depend on the running game: an id, frame times and the texts of a
 * world's buffs. The frame time is computed once and kept until it is reset. For buffs,
 * GetDefendBuffs and GetAttackerBuffs pass their code lists to GetBuffs, which reads the amounts
 * through LibModel and turns those above zero into short texts.
 */
#include "config/GlobalConstants.h"

#include "battle/buildings/scenery/Statue.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/scene/Application.h"
#include "features/army/AllStatues.h"
#include "model/world/LibModel.h"

namespace orvanta::GlobalConstants {

std::string FacebookIdForEnv() {
    return StartSettings::Text(PlatformHelper::IsProductionBuild ? "social_app_id" : "social_test_app_id");
}

static float targetFrameTime = 0; // 0: not asked for yet

float TargetFrameTime() {
    if (targetFrameTime == 0) {
        const int32_t rate = Application::TargetFrameRate();
        // A negative rate counts as 60, about 0.0167 s; a rate of 50 gives 0.02 s.
        targetFrameTime = 1.0f / static_cast<float>(rate < 0 ? 60 : rate);
    }
    return targetFrameTime;
}

void ResetTargetFrameTime() {
    targetFrameTime = 0;
}

float InstantiateMaxTime() {
    return Holder::LibModel->TutorialCompleted() ? 1.0f / 15 : std::numeric_limits<float>::max();
}

// The buff's own part and what boosts it, each within the cap; 0 when it has no own part.
static int32_t BuffValue(int32_t code, const Dictionary& item) {
    LibModel& model = *Holder::LibModel;
    const int32_t value = model.Get("buffs", IntKey(code), "value");
    const int32_t boost = model.Get("buffs_boosts", IntKey(code), "value");
    const int32_t cap = std::max(0, DictionaryUtils::GetIntOrDefault(&item, "buff_cap", value));
    // With value 30, boost 10 and buff_cap 15, own is 20 cut to 15 and the result is 25: the cap
    // holds for each part, not for the sum. The cap is first raised to at least 0, because
    // std::clamp needs its upper bound not to be below the lower one.
    const int32_t own = std::clamp(value - boost, 0, cap);
    return own < 1 ? 0 : own + std::clamp(boost, 0, cap);
}

std::vector<std::string> GetBuffs(Dictionary* world, std::span<const int32_t> codes) {
    std::vector<std::string> texts;
    if (world == nullptr || !AllStatues::UseObeliskBuffs()) return texts;
    // BuffValue is given no world, so it has to be called inside this callback. Leaving the
    // callback early just keeps texts empty.
    Holder::LibModel->ExecuteOnWorld(world, [&] {
        if ((*world)["buffs"].AsDictionary() == nullptr) return;
        for (int32_t code : codes) {
            const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
            const int32_t value = item != nullptr ? BuffValue(code, *item) : 0;
            if (value > 0) texts.push_back(Statue::GetShortBuffText(code, value));
        }
    });
    return texts;
}

std::vector<std::string> GetDefendBuffs(Dictionary* world) {
    return GetBuffs(world, ProtectionBuffsCodes);
}

std::vector<std::string> GetAttackerBuffs(Dictionary* world) {
    return GetBuffs(world, AttackerBuffsCodes);
}

} // namespace orvanta::GlobalConstants
