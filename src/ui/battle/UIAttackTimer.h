#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ZoFontStyle;
class ZoText;

class UIAttackTimer : public Component { // It counts down to the start of a battle or replay, and to its end.
public:
    static constexpr std::string_view AttackTimerFormat = "{0}{1} {2}{3}";

    Handle<ZoText> CounterTimer, Title;
    Handle<ZoFontStyle> NormalTimerStyle, RetreatTimerStyle;

    void ShowTime(float timeLeft, bool battleStarted, bool retreat);

    BOOST_DESCRIBE_CLASS(UIAttackTimer, (Component), (CounterTimer, Title, NormalTimerStyle, RetreatTimerStyle), (), ())
};

} // namespace orvanta
