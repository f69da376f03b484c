#pragma once

#include "engine/draw/Camera.h"
#include "engine/ui/Gui.h"
#include "ui/roulette/Roulette.h"

namespace orvanta {

class RouletteDEMO : public Component, public IGuiPass { // buttons to try a wheel; the game stands still meanwhile
public:
    ~RouletteDEMO() override;
    void OnEnable() override;
    void OnGui() override;

    bool ShowGUI = true;
    int32_t FontSize = 30;
    float OffsetX = 10, OffsetY = 10, ButtonGap = 4;
    Vector2 ButtonSize{400, 100};
    Handle<orvanta::Roulette> Roulette;
    Handle<orvanta::Camera> Camera;
    std::vector<orvanta::Roulette::SlotSprite> RewardSprites;

    void Reset();
    void Spin(int32_t targetSlot);
    void SpinNext();

private:
    bool Button(std::string_view text);
    void TakeOut(int32_t slot) { m_isSlotActive[slot] = false; }
    int32_t _buttons = 0; // how many are drawn in this frame; the next one stands below them
    orvanta::Roulette::SlotFlags m_isSlotActive{};
    BOOST_DESCRIBE_CLASS(RouletteDEMO, (Component),
                         (ShowGUI, FontSize, OffsetX, OffsetY, ButtonGap, ButtonSize, Roulette, Camera, RewardSprites,
                          SpinNext, Reset),
                         (), ())
};

} // namespace orvanta
