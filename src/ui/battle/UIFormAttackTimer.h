#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class SceneObject;
class UIAttackTimer;
class ZoText;

class UIFormAttackTimer : public UIForm {
public:
    Handle<UIAttackTimer> AttackTimer;
    Handle<SceneObject> UnderShieldScanBubble;
    Handle<ZoText> UnderShieldScanCounter;

    void ShowTime(float timeLeft, bool battleStarted, bool retreat);
    void ShowUnderShieldScanBubble(int32_t cutTime); // The attack has cost this many seconds of the shield.

    BOOST_DESCRIBE_CLASS(UIFormAttackTimer, (UIForm), (AttackTimer, UnderShieldScanBubble, UnderShieldScanCounter), (),
                         ())
};

} // namespace orvanta
