#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ZoText;

class UIButtonCounter : public Component { // how much waits behind a button
public:
    ~UIButtonCounter() override;
    Handle<SceneObject> Exclamation, DigitalCounter, New;
    Handle<ZoText> Counter, NewLabel;
    int32_t MaxBeforeExclamationValue = 1; // the largest number that is still shown as one

    void OnEnable() override;
    void SetupCounter(int32_t count, bool showNew, bool showExclamationMark); // nothing for 0
    void DisableMessagesCounter() { GetSceneObject().SetActive(false); }

private:
    void ShowOnly(const Handle<SceneObject>& part);
    BOOST_DESCRIBE_CLASS(UIButtonCounter, (Component),
                         (Exclamation, DigitalCounter, New, Counter, NewLabel, MaxBeforeExclamationValue,
                          DisableMessagesCounter),
                         (), ())
};

} // namespace orvanta
