#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

// On an iPhone a face looks like plastic in the light of the forms. There it is drawn without light.
class JanePlasticFaceRemove : public Component {
public:
    ~JanePlasticFaceRemove() override;
    void OnStart() override;
    void OnRemoved() override;

    Handle<Renderer> TargetRender;

private:
    Handle<Material> m_cloneMaterial;

    BOOST_DESCRIBE_CLASS(JanePlasticFaceRemove, (Component), (TargetRender), (), ())
};

} // namespace orvanta
