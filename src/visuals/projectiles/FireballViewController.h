#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Is a mark on its object.
class FireballViewController : public Component {
public:
    ~FireballViewController() override;
    // The interface shows it.
    bool isRenderer3D = false;
    BOOST_DESCRIBE_CLASS(FireballViewController, (Component), (isRenderer3D), (), ())
};

} // namespace orvanta
