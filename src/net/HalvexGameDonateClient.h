#pragma once

namespace orvanta {

class HalvexGameDonateClient {}; // donation calls to the realtime server

} // namespace orvanta
