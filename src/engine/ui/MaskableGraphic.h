/*
 * Adds to a graphic one flag, on by default, which also answers the virtual question whether it is
 * maskable.
 */
#pragma once

#include "engine/ui/Graphic.h"

namespace orvanta {

class MaskableGraphic : public Graphic {
public:
    bool Maskable() const { return _maskable; }
    void SetMaskable(bool value);
    bool IsMaskable() const override { return _maskable; }

private:
    bool _maskable = true;
};
BOOST_DESCRIBE_STRUCT(MaskableGraphic, (Graphic), (Maskable, SetMaskable))

} // namespace orvanta
