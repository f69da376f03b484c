#pragma once

namespace orvanta {

class StoreSubscriptionsHelper {}; // benefits of the VIP subscription

} // namespace orvanta
