#pragma once

namespace orvanta {

class OffersHelper {}; // offers of the shop

} // namespace orvanta
