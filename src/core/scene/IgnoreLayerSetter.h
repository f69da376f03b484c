#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Layers that are set from above pass this object by.
class IgnoreLayerSetter : public Component {
    BOOST_DESCRIBE_CLASS(IgnoreLayerSetter, (Component), (), (), ())
};

} // namespace orvanta
