#pragma once

namespace orvanta {

class ZoIdVideoAdapter {}; // rewarded videos of the web portal

} // namespace orvanta
