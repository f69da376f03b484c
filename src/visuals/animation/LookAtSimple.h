#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class LookAtSimple : public Component { // its object faces the target
public:
    ~LookAtSimple() override;
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;
    Handle<Transform> TrTarget;

private:
    BOOST_DESCRIBE_CLASS(LookAtSimple, (Component), (TrTarget), (), ())
};

} // namespace orvanta
