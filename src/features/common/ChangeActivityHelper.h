#pragma once

namespace orvanta {

class ChangeActivityHelper {}; // tells the squad what the player is doing

} // namespace orvanta
