#pragma once

namespace orvanta {

class ChristmasHelper {}; // the Christmas tree

} // namespace orvanta
