#pragma once

#include "ui/hud/UIFormPlayer.h"

namespace orvanta {

// What the player panel tells of the owner of another world: his level, experience, fame and subscription.
UIFormPlayer::Values OtherPlayerValues(const Ref<Dictionary>& world);

} // namespace orvanta
