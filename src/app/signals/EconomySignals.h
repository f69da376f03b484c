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

// The player has received the premium currency.
class DeduvaReceivedSignal {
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
    OfferState State{};
};

class PromoOffersChangedSignal {};
class OfferLifetimeElapsedSignal {};
// The time of the next offer has come.
class TryStartOfferSignal {};

class ActiveStoreSubscriptionChangedSignal {
public:
    // The code 0 stands for no subscription.
    int32_t FromSubscriptionCode = 0, ToSubscriptionCode = 0;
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
    // The keys read "roulette|code".
    std::map<std::string, int32_t> ResetAt;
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

// The boost of a hero has ended.
class BoostEndedSignal : public ParamSignalBase<int32_t> {
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t ObjectId() const { return Parameter(); }
};

class QuestExecutedSignal {
public:
    int32_t QuestId = 0;
    // It counts in real time, from before the command.
    float QuestExecuteStartTime = 0;
};

class SpecialEventStateChangedSignal {};

} // namespace orvanta
