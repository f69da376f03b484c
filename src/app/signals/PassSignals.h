/*
 * Tells of changes in the season pass, the micro passes and their promotions. Signals without
 * fields ask listeners to look at the current state again, while the rest name the reward, the
 * codes or the resources concerned. The timed micro pass signals share one shape, a code given at
 * construction, and differ only in type.
 */
#pragma once

#include "core/services/ParamSignalBase.h"
#include "model/world/ResourceNameValue.h"

namespace orvanta {

class OrvantaPassChangedSignal {};

class OrvantaPassTokensReceivedSignal {
public:
    int32_t TokensCount = 0;
};

class PassSeasonChangedSignal {};

class PassRewardClaimedSignal {
public:
    int32_t RewardId = 0;
    // Goes with RewardId: a listener needs both to know which reward was claimed.
    bool Golden = false;
};

class GalacticPortUnlockedSignal {};
class GoldPromoElapsedSignal {};
class DiamondPromoElapsedSignal {};

class RefreshMicroPassesSignal {
public:
    std::vector<int32_t> Codes; // of the buttons
};

class MicroPassLifeTimeElapsedSignal : public ParamSignalBase<int32_t> {
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t MicroPassCode() const { return Parameter(); }
};

class MicroPassPresaleTimeElapsedSignal : public ParamSignalBase<int32_t> {
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t MicroPassCode() const { return Parameter(); }
};

class MicroPassTopCooldownSignal : public ParamSignalBase<int32_t> {
public:
    using ParamSignalBase::ParamSignalBase;
    int32_t MicroPassCode() const { return Parameter(); }
};

class MicroPassesShowGotResourceVfxSignal {
public:
    // Held by value, so the list stays valid whatever becomes of the sender's own.
    std::vector<ResourceNameValue> Changes;
};

class MicroPassSpecialNickNameChangedSignal {};

} // namespace orvanta
