#pragma once

namespace orvanta {

class CardsHelper {}; // cards for the screens

} // namespace orvanta
