#pragma once

namespace orvanta {

class AdsHelper {}; // which rewarded videos are on offer

} // namespace orvanta
