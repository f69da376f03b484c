#pragma once

namespace orvanta {

class WorldModules {}; // modules of a world's buildings

} // namespace orvanta
