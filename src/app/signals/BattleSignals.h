/*
 * Tells listeners how a battle and its deployments go. Signals without fields mark moments, while
 * the others carry the outcome of an attempt, a click on the deploy interface or new scene
 * objects. The result enumeration is described for reflection, so its values can be turned into
 * names.
 */
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SceneObject;
enum class DeployWidgetState : int32_t;

// The numbers are explicit: None lies below zero and Success is the last, so a test for not zero
// does not tell success from failure.
enum class DeployUnitResult : int32_t {
    None = -1,
    FailedViewIsDestroyed = 0,
    FailedUINotReady = 1,
    FailedUserHasNoSelectedUnitsToDeploy = 2,
    FailedPerkUnavailableByCooldown = 3,
    FailedPerkNotEnoughEnergy = 4,
    FailedNoMoreUnits = 5,
    FailedNoMoreUnitsOfThisType = 6,
    FailedChosenPositionToDeployNotAvailable = 7,
    FailedBattleEnded = 8,
    FailedRetreatingCalled = 9,
    FailedUnknownReason = 10,
    Success = 11
};
// The list repeats the enumerators by hand; one added above has to be added here too, or
// reflection does not know it.
BOOST_DESCRIBE_ENUM(DeployUnitResult, None, FailedViewIsDestroyed, FailedUINotReady,
                    FailedUserHasNoSelectedUnitsToDeploy, FailedPerkUnavailableByCooldown, FailedPerkNotEnoughEnergy,
                    FailedNoMoreUnits, FailedNoMoreUnitsOfThisType, FailedChosenPositionToDeployNotAvailable,
                    FailedBattleEnded, FailedRetreatingCalled, FailedUnknownReason, Success)

class OnBattleStartedSignal {};
class OnBattleEndedSignal {};
class OnDeployToolIsReadySignal {};
class UnitDeployedSignal {}; // by the player, in the tutorial

class OnDeployUnitSignal { // how an attempt to deploy ended
public:
    // Empty braces give 0, which is FailedViewIsDestroyed and not None, so a sender has to set the
    // result itself.
    DeployUnitResult Result{};
    bool AutoDeploy = false;
    int32_t UnitClassId = 0;
    int32_t CellId = 0;
};

class OnDeployGuiItemClickedSignal {
public:
    int32_t ClassId = 0;
    int32_t CellId = 0;
    DeployWidgetState StateBeforeClick{};
    DeployWidgetState StateAfterClick{};
};

class DialogActivityChangedSignal {
public:
    bool IsActive = false;
};

class NewNotPoolGameObjectsSignal { // scene objects that go with the map's scene
public:
    std::vector<Handle<SceneObject>> Items;
};

} // namespace orvanta
