#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ZoText;

// These components stand beside a ZoText and watch it.

class TimerColor : public Component { // It colours a countdown that is near its end.
public:
    void OnCreate() override;
    Color DefaultColor{1, 1, 1, 1}, RemainColor{1, 1, 1, 1};
    int32_t RemainSeconds = 0;

private:
    void OnTimeRemain(int32_t seconds);
    Handle<ZoText> _text;
    BOOST_DESCRIBE_CLASS(TimerColor, (Component), (DefaultColor, RemainColor, RemainSeconds), (), ())
};

class ZoTextAutoSizeChecker : public Component { // It shrinks a text a little each frame until it fits, never back.
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Handle<ZoText> _text;
    BOOST_DESCRIBE_CLASS(ZoTextAutoSizeChecker, (Component), (), (), ())
};

} // namespace orvanta
