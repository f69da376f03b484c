#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ZoText;

class HighlightImage : public Component { // It flashes the text below it in a colour, and fades it back.
public:
    ~HighlightImage() override;
    void OnCreate() override;

    Handle<SceneObject> CheckedImage; // A highlight switches it on for good.
    Color HighlightedColor;
    float LerpDuration = 0.5f, HighlightTime = 1; // seconds

    void Highlight();
    void ResetHighlightWaitTime() { wait_time = 0; }
    ZoText* Text();

private:
    Task<> SwitchOff(CancellationToken token);

    Handle<ZoText> _text;
    Color _normalColor{1, 1, 1, 1};
    RunSlot _run;
    float wait_time = 0;
    BOOST_DESCRIBE_CLASS(HighlightImage, (Component),
                         (CheckedImage, HighlightedColor, LerpDuration, HighlightTime, Highlight), (), ())
};

} // namespace orvanta
