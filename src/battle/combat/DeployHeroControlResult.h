#pragma once

namespace orvanta {

enum class DeployHeroControlResult : int32_t { // what came of telling a hero where to go
    Success = 0,
    NoObjectsAtPosition,
    HeroIsBusy,
    HeroAlreadyAttackingThisTarget,
    NoMoreControls,
    Fail
};
BOOST_DESCRIBE_ENUM(DeployHeroControlResult, Success, NoObjectsAtPosition, HeroIsBusy, HeroAlreadyAttackingThisTarget,
                    NoMoreControls, Fail)

} // namespace orvanta
