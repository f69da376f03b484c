/*
 * Starts a ray effect under the component's own transform and cancels its token on Release or when
 * the component is disabled. The start itself is defined in CrystalDropEffectViewController.cpp,
 * where the family names are.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "model/world/CrystalType.h"

namespace orvanta {

class CrystalDropReclaimEffectViewController : public Component { // a crystal that rises from where it was found
public:
    ~CrystalDropReclaimEffectViewController() override;
    void OnDisable() override { Release(); }

    Task<> SetupAnimationByCrystalType(CrystalType type, bool in_isForReclaim);
    void Release() { StopAnimationByCrystalType(); }

private:
    void StopAnimationByCrystalType() { _setupAnimationByCrystalTypeTaskCts.Cancel(); }

    RunSlot _setupAnimationByCrystalTypeTaskCts;

    BOOST_DESCRIBE_CLASS(CrystalDropReclaimEffectViewController, (Component), (), (), ())
};

} // namespace orvanta
