#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class TournamentCupViewController : public Component {}; // It stands on the base of a tournament's winner.

} // namespace orvanta
