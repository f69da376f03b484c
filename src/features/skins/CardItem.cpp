/*
 * Makes one segment per fragment of a card and marks at most one.
 */
#include "features/skins/CardItem.h"

namespace orvanta {

std::vector<FragmentModel> CardItem::GetSegmentsData(int32_t highLightFragmentNumber) const {
    std::vector<FragmentModel> segments(Fragments.size());
    // Of 5 fragments, 5 marks segments[4]; 0 and 6 mark none.
    if (highLightFragmentNumber >= 1 && highLightFragmentNumber <= std::ssize(segments)) {
        FragmentModel& segment = segments[size_t(highLightFragmentNumber - 1)];
        segment.Highlight = segment.Avalible = true;
    }
    return segments;
}

} // namespace orvanta
