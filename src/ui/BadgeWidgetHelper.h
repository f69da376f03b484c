#pragma once

namespace orvanta {

class BadgeWidgetHelper {
public:
    static void ClearRTTTextures(); // forgets the drawn squad badges
};

} // namespace orvanta
