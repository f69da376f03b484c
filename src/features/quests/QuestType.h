/*
 * Defines the kinds and stages of quests, the kinds also matched by name to the config's text.
 */
#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

enum class QuestType : int32_t {
    earn_deduva,
    quest,
    campaign,
    achievement,
    tutorial,
    dialog_quest,
    asteroid_campaign,
    special,
    star_bonus,
    bonus_deduva,
    kakao_invite,
    friend_invite
};
// A kind missing from this list has no described name to match.
BOOST_DESCRIBE_ENUM(QuestType, earn_deduva, quest, campaign, achievement, tutorial, dialog_quest, asteroid_campaign,
                    special, star_bonus, bonus_deduva, kakao_invite, friend_invite)

enum class QuestStatus : int32_t { NotAvailable, Started, Finished };

} // namespace orvanta
