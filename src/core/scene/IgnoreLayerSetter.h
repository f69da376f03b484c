#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class IgnoreLayerSetter : public Component { // a mark: layers set from above pass this object by
    BOOST_DESCRIBE_CLASS(IgnoreLayerSetter, (Component), (), (), ())
};

} // namespace orvanta
