#pragma once

namespace orvanta {

class SoundCooldownLimiterMgr {}; // keeps sounds from playing too often

} // namespace orvanta
