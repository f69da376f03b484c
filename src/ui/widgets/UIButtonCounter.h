#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ZoText;

class UIButtonCounter : public Component {
public:
    ~UIButtonCounter() override;
    Handle<SceneObject> Exclamation, DigitalCounter, New;
    Handle<ZoText> Counter, NewLabel;
    // It is the largest number that is still shown as one.
    int32_t MaxBeforeExclamationValue = 1;

    void OnEnable() override;
    // It shows nothing for 0.
    void SetupCounter(int32_t count, bool showNew, bool showExclamationMark);
    void DisableMessagesCounter() { GetSceneObject().SetActive(false); }

private:
    void ShowOnly(const Handle<SceneObject>& part);
    BOOST_DESCRIBE_CLASS(UIButtonCounter, (Component),
                         (Exclamation, DigitalCounter, New, Counter, NewLabel, MaxBeforeExclamationValue,
                          DisableMessagesCounter),
                         (), ())
};

} // namespace orvanta
