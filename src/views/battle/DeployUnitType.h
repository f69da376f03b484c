/*
 * Two plain enums, each repeated in a Boost description that makes its names readable at run time;
 * a new value must enter both lists.
 */
#pragma once

namespace orvanta {

enum class DeployUnitType : int32_t { None = 0, Unit, Hero, Perk, HeroPerk, Zerg, Squad, InvasionPerk };
BOOST_DESCRIBE_ENUM(DeployUnitType, None, Unit, Hero, Perk, HeroPerk, Zerg, Squad, InvasionPerk)

enum class DeployFocusPerkResult : int32_t { Success = 0, NoObjectsAtPosition, CooldownIsActive, Fail };
BOOST_DESCRIBE_ENUM(DeployFocusPerkResult, Success, NoObjectsAtPosition, CooldownIsActive, Fail)

} // namespace orvanta
