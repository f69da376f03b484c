#pragma once

namespace orvanta {

// Makes a building show its bubbles on the layers of the zerg base.
template <class Building> class ZergBaseBubbles : public Building {
public:
    std::string_view HintBubbleLayer() const override { return GlobalConstants::RuzozBaseBubblesLayer; }
    std::string_view NameLevelBubbleLayer() const override { return GlobalConstants::RuzozBaseBubblesLayer; }
    std::string_view ProgressBubbleLayer() const override { return GlobalConstants::RuzozBaseBubblesLayer; }
    std::string_view UpgradeBubbleLayer() const override { return "RuzozBase"; }
};

} // namespace orvanta
