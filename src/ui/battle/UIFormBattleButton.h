#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZO_Btn;
class ZoText;

class UIFormBattleButton : public UIForm { // It leads from the base to the asteroid map, and marks news there.
public:
    void OnEnable() override;
    void EnableCounterAttacks(int32_t newCount);
    void SetAttacksCounter(int32_t number); // The mark is the same for any number.
    void DisableCounterAttacks() { SetShown(CounterAttacksGroup, false); }
    void ControlGrayState(bool gray);
    void ButtonClicked() { InvokeUIAction(BattleCallback); }

    UIAction<> BattleCallback;
    Handle<ZO_Btn> Button;
    Handle<ZoText> ButtonText, CounterAttacks;
    Handle<SceneObject> CounterAttacksGroup;

private:
    BOOST_DESCRIBE_CLASS(UIFormBattleButton, (UIForm),
                         (Button, ButtonText, CounterAttacks, CounterAttacksGroup, ButtonClicked), (), ())
};

} // namespace orvanta
