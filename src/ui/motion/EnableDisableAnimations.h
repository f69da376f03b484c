#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Animator;

class EnableDisableAnimations : public Component { // Its animator has the triggers "_enable" and "_disable".
public:
    ~EnableDisableAnimations() override;
    Handle<Animator> animator;
    void Show() { Fire("_enable"); }
    void Hide() { Fire("_disable"); }

private:
    void Fire(std::string_view trigger);
    BOOST_DESCRIBE_CLASS(EnableDisableAnimations, (Component), (animator, Show, Hide), (), ())
};

} // namespace orvanta
