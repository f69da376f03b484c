#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UIWebGlSwitcher : public Component { // It shows or hides objects in the web build on phones.
public:
    void OnCreate() override;

private:
    bool _activeValue = false;
    std::vector<Handle<SceneObject>> _targets;
    BOOST_DESCRIBE_CLASS(UIWebGlSwitcher, (Component), (), (), (_activeValue, _targets))
};

} // namespace orvanta
