#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class PointerCaster : public Component { // beside a camera: the colliders it sees take pointer events
    BOOST_DESCRIBE_CLASS(PointerCaster, (Component), (), (), ())
};

} // namespace orvanta
