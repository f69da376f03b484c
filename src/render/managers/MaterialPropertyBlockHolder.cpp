/*
 * Counts, by renderer and property id, who uses the property block shared on an object. TakeMPB
 * finds or adds the component, raises the counts and hands out the block; TakeBackMPB lowers them,
 * clears a renderer at its last use and ends the component when no renderer is left. Each take
 * needs a give-back with the same renderer and id.
 */
#include "render/managers/MaterialPropertyBlockHolder.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<MaterialPropertyBlockHolder> registered;

MaterialPropertyBlockHolder::MaterialPropertyBlockHolder() = default;
MaterialPropertyBlockHolder::~MaterialPropertyBlockHolder() = default;

MaterialPropertyBlockHolder* MaterialPropertyBlockHolder::Of(const SceneObject& object) {
    for (MaterialPropertyBlockHolder* holder : object.GetComponents<MaterialPropertyBlockHolder>()) {
        // A holder that is already ending can still be listed among the components; a new user
        // must get a fresh one instead.
        if (!holder->IsEnding()) return holder;
    }
    return nullptr;
}

bool MaterialPropertyBlockHolder::TakeMPB(SceneObject& in_object, int32_t in_propertyID, Renderers renderers,
                                          Ref<PropertyBlock>& block) {
    MaterialPropertyBlockHolder* present = Of(in_object);
    MaterialPropertyBlockHolder& holder = present ? *present : in_object.AddComponent<MaterialPropertyBlockHolder>();
    for (const Handle<Renderer>& renderer : renderers) holder.UseByPropertyID(renderer, in_propertyID);
    // Read after the loop, because the first use is what makes the block. A new holder given no
    // renderers hands out none.
    block = holder.m_MPB;
    return present != nullptr;
}

bool MaterialPropertyBlockHolder::TakeBackMPB(SceneObject* in_object, int32_t in_propertyID, Renderers renderers) {
    MaterialPropertyBlockHolder* holder = in_object ? Of(*in_object) : nullptr;
    if (!holder) return false;
    bool isStillUsed = false;
    // The |= gives back each renderer, where a short-circuiting || would stop at the first one
    // still in use.
    for (const Handle<Renderer>& renderer : renderers)
        isStillUsed |= holder->UnUseByPropertyID(renderer, in_propertyID);
    return isStillUsed;
}

void MaterialPropertyBlockHolder::Apply(const PropertyBlock& block, Renderers renderers) {
    for (const Handle<Renderer>& renderer : renderers) {
        if (renderer) renderer->SetPropertyBlock(&block);
    }
}

void MaterialPropertyBlockHolder::UseByPropertyID(const Handle<Renderer>& renderer, int32_t id) {
    // With no renderer entered, a new block is made, so values of earlier users do not carry over.
    if (m_perRendererHolderDict.empty()) m_MPB = New<PropertyBlock>();
    auto entry = std::ranges::find(m_perRendererHolderDict, renderer, &PerRendererHolder::renderer);
    if (entry == m_perRendererHolderDict.end()) entry = m_perRendererHolderDict.insert(entry, {renderer});
    ++entry->_propertyUsedCountDict[id];
}

bool MaterialPropertyBlockHolder::UnUseByPropertyID(const Handle<Renderer>& renderer, int32_t id) {
    // Ended renderers are dropped first, or their entries would keep the component from ending.
    std::erase_if(m_perRendererHolderDict, [](const PerRendererHolder& entry) { return !entry.renderer; });
    bool isStillUsed = false;
    const auto entry = std::ranges::find(m_perRendererHolderDict, renderer, &PerRendererHolder::renderer);
    if (entry != m_perRendererHolderDict.end()) {
        auto& uses = entry->_propertyUsedCountDict;
        // A count of 2 falls to 1 and the id stays; a count of 1 falls to 0 and the id goes. An id
        // that was not taken is passed over, as [] would enter it and count it down to -1.
        if (uses.contains(id) && --uses[id] == 0) uses.erase(id);
        isStillUsed = !uses.empty();
        if (!isStillUsed) {
            renderer->SetPropertyBlock(nullptr);
            m_perRendererHolderDict.erase(entry);
        }
    }
    if (m_perRendererHolderDict.empty()) DestroyObject(this);
    return isStillUsed;
}

} // namespace orvanta
