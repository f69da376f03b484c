#pragma once

namespace orvanta {

class ZoIdUrlProvider {}; // addresses of the maker's account pages

} // namespace orvanta
