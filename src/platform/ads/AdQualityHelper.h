#pragma once

namespace orvanta {

class AdQualityHelper {}; // reports adverts that should not be shown

} // namespace orvanta
