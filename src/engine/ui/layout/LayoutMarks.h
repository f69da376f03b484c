// Which groups have to be laid out before the next picture.
#pragma once

#include "engine/ui/Fwd.h"

namespace orvanta {

class LayoutMarks {
public:
    static void SizeChanged(RectTransform& rectangle);
    static void PartsChanged(RectTransform& rectangle);
    static void ChildrenChanged(RectTransform& parent);
    static void Mark(RectTransform& rectangle, bool always); // the topmost group that it belongs to
    static void Unmark(RectTransform& rectangle);
    static std::vector<Handle<RectTransform>> Take(); // outer ones first

private:
    friend class LayoutPass;
    inline static int32_t _passes = 0; // what a pass sets needs no other pass
};

} // namespace orvanta
