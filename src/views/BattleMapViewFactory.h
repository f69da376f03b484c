#pragma once

namespace orvanta {

class BattleMapViewFactory {}; // makes the view that fits a battle

} // namespace orvanta
