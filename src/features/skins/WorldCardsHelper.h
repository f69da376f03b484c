#pragma once

namespace orvanta {

class WorldCardsHelper {}; // cards as the shown world has them

} // namespace orvanta
