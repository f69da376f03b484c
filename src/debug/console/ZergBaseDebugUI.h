#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Gui.h"

namespace orvanta {

// What stands on the zerg base is told over it, and goes through its levels, while the debug menu tests the zerg
// campaign.
class ZergBaseDebugUI : public Component, public IGuiPass {
public:
    void Init(); // when the scene is there
    void OnGui() override;

private:
    BOOST_DESCRIBE_CLASS(ZergBaseDebugUI, (Component), (), (), ())
};

} // namespace orvanta
