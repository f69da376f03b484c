#pragma once

namespace orvanta {

class LandSkinsHelper {}; // looks of the ground under a base

} // namespace orvanta
