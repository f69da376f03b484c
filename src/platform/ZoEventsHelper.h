#pragma once

namespace orvanta {

class ZoEventsHelper {}; // events for the maker's account

} // namespace orvanta
