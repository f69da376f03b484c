/*
 * Tries out a wheel from buttons drawn on the screen. OnEnable stops the game's time, fits the
 * wheel with camera and sprites and resets it; the buttons then spin, claim or reset.
 * m_isSlotActive is the demo's own record of the slots left, and TakeOut strikes one off when its
 * spin ends.
 */
#include "ui/roulette/RouletteDEMO.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<RouletteDEMO> registered;

RouletteDEMO::~RouletteDEMO() = default;

void RouletteDEMO::OnEnable() {
    Time::SetScale(0);
    if (!Roulette) return;
    if (Camera) Roulette->InitWithCamera(Camera->GetTransform());
    Roulette->InitWithSprites(RewardSprites);
    Reset();
}

void RouletteDEMO::Reset() {
    m_isSlotActive.fill(true);
    if (Roulette) Roulette->Reset(m_isSlotActive);
}

void RouletteDEMO::Spin(int32_t targetSlot) {
    if (Roulette) Roulette->StartSpin(targetSlot, m_isSlotActive, {this, &RouletteDEMO::TakeOut}, true, {});
}

void RouletteDEMO::SpinNext() {
    zoLog::Debug(this, "RouletteDEMO.SpinNext()");
    // Takes the lowest slot left: with 0 and 1 gone it is 2, and with none left nothing happens.
    const auto next = std::ranges::find(m_isSlotActive, true);
    if (next != m_isSlotActive.end()) Spin(int32_t(next - m_isSlotActive.begin()));
}

bool RouletteDEMO::Button(std::string_view text) {
    // With the default sizes the first button is at 10 and the next at 114.
    const float y = OffsetY + (ButtonSize.y + ButtonGap) * float(_buttons++);
    return Gui::Button({OffsetX, y, ButtonSize.x, ButtonSize.y}, text, {.FontSize = FontSize, .Centered = true});
}

void RouletteDEMO::OnGui() {
    _buttons = 0;
    if (!ShowGUI || !Roulette) return;
    // Read once, so a click that starts a spin does not change which buttons this pass draws.
    const auto state = Roulette->State;
    for (int32_t i = 0; state == orvanta::Roulette::RouletteState::READY && i < orvanta::Roulette::NUM_SLOTS; ++i)
        if (m_isSlotActive[i] && Button(std::to_string(i)))
            Roulette->StartSpin(i, m_isSlotActive, {this, &RouletteDEMO::TakeOut}, false, {});
    if (state == orvanta::Roulette::RouletteState::STOPPED && Button("Claim")) Roulette->Claim({});
    if (Button("Reset")) Reset();
}

} // namespace orvanta
