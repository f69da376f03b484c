#pragma once

namespace orvanta {

// Tells what came of telling a hero where to go.
enum class DeployHeroControlResult : int32_t {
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
