/*
 * Derives from a task's data the text and the sound of its reward. Both choose in the same order,
 * a special event first, then spice, then minerals, so a change to the order in one method has to
 * be made in the other too.
 */
#include "tools/quests/QuestDetails.h"

#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "model/world/LibModel.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

bool QuestDetails::IsVideoAds() const {
    return LibModel::IsVideoReward(Id);
}

std::string QuestDetails::GetRewardString() const {
    if (IsSpecialEventQuest()) return FormUtility::FormatedDigitsToSeparatoredText(special_event_reward);
    // A reward of 5 spice and 200 minerals gives the text for 5 alone, whatever their order in the
    // map. With neither resource the text is empty.
    for (const char* resource : {"spice", "minerals"})
        if (const int32_t* amount = reward.Find(resource)) return FormUtility::FormatedDigitsToSeparatoredText(*amount);
    return {};
}

std::string QuestDetails::GetRewardSound() const {
    if (IsSpecialEventQuest() || reward.Contains("spice")) return "gui.buy_rubin";
    return reward.Contains("minerals") ? "30300.collect" : "";
}

std::string QuestDetails::ToString() const {
    return Format("[QuestDetails: Id={0}, Name={1}, Status={2}, Seen={3}, Type={4}, Rewarded={5}, Mission={6}, "
                  "Stars={7}, RecommendedId={8}, Title={9}, Description={10}, Repeatable={11}, Countdown={12}, "
                  "ValueTarget={13}, ValueProgress={14}]",
                  Id, QuestName, Status, Seen, Type, Rewarded, Mission, Stars, RecommendedId, Title, Description,
                  Repeatable, countdown, value_target, value_progress);
}

} // namespace orvanta
