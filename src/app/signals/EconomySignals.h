/*
 * Carries news of the player's economy from the code that notices a change to whoever shows or
 * handles it. Some signals only say that something changed, so a listener has to look up the new
 * state elsewhere. Others bring the amounts, codes or times along. Those built on ParamSignalBase
 * take their single value through the inherited constructors and give it back under a telling
 * name.
 */
#pragma once
// Resources, offers, roulettes, unlockers, achievements, boosts and quests.

#include "core/services/ParamSignalBase.h"

namespace orvanta {

enum class OfferState : int32_t;

class ResourcesChangedSignal {};

class ZoCoinsReceivedSignal {
public:
    int32_t Count = 0;
};

class DeduvaReceivedSignal { // the premium currency
public:
    int32_t Count = 0;
};

class PayingChangedSignal {
public:
    int32_t Paying = 0;
};

class OffersChangedSignal {
public:
    std::string PackId;
    // The enumeration is only declared above, but with its underlying type, which is enough to
    // hold a value here. Unset, it is 0.
    OfferState State{};
};

class PromoOffersChangedSignal {};
class OfferLifetimeElapsedSignal {};
class TryStartOfferSignal {}; // the time of the next offer has come

class ActiveStoreSubscriptionChangedSignal {
public:
    // From 0 to 5 means that subscription 5 began, from 5 to 0 that it ended, and from 5 to 6 that
    // one replaced the other.
    int32_t FromSubscriptionCode = 0, ToSubscriptionCode = 0; // 0: none
};

class RouletteLifeTimeElapsedSignal : public ParamSignalBase<int32_t> {
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t RouletteCode() const { return Parameter(); }
};

class RouletteRewardsResetTimeByCooldownHasComeSignal : public ParamSignalBase<int32_t> {
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t RouletteCode() const { return Parameter(); }
};

class RouletteRewardsResetSignal {
public:
    // The keys sort as text, so "roulette|10" comes before "roulette|2"; do not rely on numeric
    // order.
    std::map<std::string, int32_t> ResetAt; // by "roulette|code"
};

class UnlockerLifeTimeElapsedSignal : public ParamSignalBase<int32_t> {
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t UnlockerCode() const { return Parameter(); }
};

class UnlockersActivityChangedSignal {
public:
    std::vector<int32_t> UnlockersCodes;
};

// Names an achievement by group and code together. The defaulted comparison checks both, so code 1
// of one group is not equal to code 1 of another.
struct AchievementSignalInfo {
    std::string AchGroupId;
    int32_t AchCode = 0;
    bool operator==(const AchievementSignalInfo&) const = default;
};

class AchievementTillSignal : public ParamSignalBase<AchievementSignalInfo> {
public:
    using ParamSignalBase::ParamSignalBase;
    const AchievementSignalInfo& AchievementInfo() const { return Parameter(); }
};

class AchievementNextSignal : public ParamSignalBase<AchievementSignalInfo> {
public:
    using ParamSignalBase::ParamSignalBase;
    const AchievementSignalInfo& AchievementInfo() const { return Parameter(); }
};

class BoostEndedSignal : public ParamSignalBase<int32_t> { // of a hero
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t ObjectId() const { return Parameter(); }
};

class QuestExecutedSignal {
public:
    int32_t QuestId = 0;
    // Since it is taken before the command, a duration counted from it includes the time the
    // command itself took.
    float QuestExecuteStartTime = 0; // real time, from before the command
};

class SpecialEventStateChangedSignal {};

} // namespace orvanta
