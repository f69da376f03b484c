/*
 * Turns class ids given as text into cards, dropping those that the player's fame or the current
 * month rules out, while a command center level that is too low only makes a card answer Locked.
 */
#include "features/skins/AvailableCardClassData.h"

#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

std::optional<std::vector<Ref<AvailableCardClassData>>>
AvailableCardClassData::GetAvailableClassData(const std::vector<std::string>& availableClasses) {
    if (availableClasses.empty()) return {};
    const std::chrono::sys_seconds now{std::chrono::seconds(Holder::SyncQueue->ServerTimeSec())};
    // The month runs from 1 to 12 and comes from the server's clock, taken in UTC, so the player's
    // own clock and time zone don't matter.
    const auto month =
        int32_t(unsigned(std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(now)).month()));
    std::vector<Ref<AvailableCardClassData>> available;
    for (const std::string& text : availableClasses) {
        const std::optional<int32_t> classId = Strings::ParseInt(text);
        if (!classId || Holder::UserInfo->fame < SkinsHelper::GetCardRequiredFame(*classId)) continue;
        const std::vector<int32_t> months = SkinsHelper::GetHeroSkinFragmentsMonth(*classId);
        // A class without months is offered all year; one with months 11 and 12 is dropped in
        // month 10.
        if (!months.empty() && std::ranges::count(months, month) == 0) continue;
        const int32_t hero = DictionaryUtils::GetIntOrDefault(SkinsHelper::GetFirstLevelCardConfigByClassId(*classId),
                                                              "hero_class_id", 0);
        const Ref<AvailableCardClassData>& card = available.emplace_back(New<AvailableCardClassData>(text));
        card->Ship = hero < 1;
        card->CcMinLevelAndCompensation = SkinsHelper::GetCardRequiredCcLevel(*classId);
    }
    return available;
}

bool AvailableCardClassData::Locked() const {
    // A level of 0 counts as 1, so a class that asks for level 1 isn't locked even then.
    return std::max(Holder::LibModel->GetCommandCenterLevel(), 1) < CcMinLevelAndCompensation.minCcLevel;
}

} // namespace orvanta
