#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Gui.h"

namespace orvanta {

class VersionPanel : public Component, public IGuiPass { // the program's version and its frame rate, in a corner
public:
    ~VersionPanel() override;
    void OnFrame() override;
    void OnGui() override;

private:
    float _since = 0; // the frame rate is counted over half a second, or nobody could read it
    int32_t _frames = 0;
    int32_t _rate = 0;
    BOOST_DESCRIBE_CLASS(VersionPanel, (Component), (), (), ())
};

} // namespace orvanta
