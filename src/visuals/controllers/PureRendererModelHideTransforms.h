#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class PureRendererModelHideTransforms : public Component { // parts of a model that the interface does not show
public:
    ~PureRendererModelHideTransforms() override;
    std::vector<Handle<Transform>> HideTransforms;
    void SetVisibility(bool isVisible);
    BOOST_DESCRIBE_CLASS(PureRendererModelHideTransforms, (Component), (HideTransforms), (), ())
};

} // namespace orvanta
