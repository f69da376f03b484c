#pragma once

#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

// Plays the fly-up of the reward beside it, once for each request: Value1 asks for it, Value2 may name another icon.
class RewardAnimationItemView : public ValueViewBase<Ref<Mvvm2Param<bool, std::string>>> {
    void OnValueChanged(const Ref<Mvvm2Param<bool, std::string>>& value) override;
    BOOST_DESCRIBE_CLASS(RewardAnimationItemView, (ValueView), (), (), ())
};

} // namespace orvanta
