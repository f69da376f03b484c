#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

struct MaskSoftness {
    int32_t X = 0;
    int32_t Y = 0;
    bool operator==(const MaskSoftness&) const = default;
};
BOOST_DESCRIBE_STRUCT(MaskSoftness, (), (X, Y))

class RectMask : public UiBehaviour { // clips what lies below to its own rectangle
public:
    MaskSoftness Softness() const { return _softness; }
    void SetSoftness(MaskSoftness value);

private:
    MaskSoftness _softness;
};
BOOST_DESCRIBE_STRUCT(RectMask, (UiBehaviour), (Softness, SetSoftness))

} // namespace orvanta
