#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class FireballViewController : public Component { // a mark
public:
    ~FireballViewController() override;
    bool isRenderer3D = false; // the interface shows it
    BOOST_DESCRIBE_CLASS(FireballViewController, (Component), (isRenderer3D), (), ())
};

} // namespace orvanta
