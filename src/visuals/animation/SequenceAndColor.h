#pragma once

#include "visuals/animation/Flipbooks.h"

namespace orvanta {

class SequenceAndColor : public Sequence { // Each of its frames is drawn in the colour that its view sets.
public:
    ~SequenceAndColor() override;

    std::string ColorSlotName;
    Color ColorSlot{1, 1, 1, 1};

private:
    void OnInit() override;
    void OnUpdateRenderer() override;

    int32_t _propColorID = -1;

    BOOST_DESCRIBE_CLASS(SequenceAndColor, (Sequence), (ColorSlotName, ColorSlot), (), ())
};

} // namespace orvanta
