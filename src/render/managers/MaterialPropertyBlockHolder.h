#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/Component.h"

namespace orvanta {

// Lets several effects share one property block on the renderers of an object. Each takes it for a property of its
// own; a renderer is cleared when the last gives it back, and the component then removes itself.
class MaterialPropertyBlockHolder : public Component {
public:
    using Renderers = std::span<const Handle<Renderer>>;
    MaterialPropertyBlockHolder();
    ~MaterialPropertyBlockHolder() override;

    // The caller writes its values and applies the block. True: the object had a holder before.
    static bool TakeMPB(SceneObject& in_object, int32_t in_propertyID, Renderers renderers, Ref<PropertyBlock>& block);
    // True: somebody still uses one of these renderers.
    static bool TakeBackMPB(SceneObject* in_object, int32_t in_propertyID, Renderers renderers);
    static void Apply(const PropertyBlock& block, Renderers renderers); // passes over those that have ended

    void UseByPropertyID(const Handle<Renderer>& renderer, int32_t id);
    bool UnUseByPropertyID(const Handle<Renderer>& renderer, int32_t id);
    PropertyBlock* MPB() const { return m_MPB.get(); }

private:
    struct PerRendererHolder {
        Handle<Renderer> renderer;
        std::map<int32_t, int32_t> _propertyUsedCountDict;
    };
    static MaterialPropertyBlockHolder* Of(const SceneObject& object);

    Ref<PropertyBlock> m_MPB;
    std::vector<PerRendererHolder> m_perRendererHolderDict;
};

} // namespace orvanta
