/*
 * Changes shader values of single renderers in one cycle of read, write and put back. The setters
 * share one static block, so they must stay on one thread and must not nest.
 */
#include "visuals/controllers/Tint.h"

#include "engine/draw/Material.h"

namespace orvanta {

template <class Write> static void Change(const Handle<Renderer>& renderer, Write write) {
    if (!renderer) return;
    // The block keeps its room, as this runs many times a frame.
    static PropertyBlock& block = *new PropertyBlock;
    // Reading first keeps the values laid on this renderer earlier, as the whole block is put
    // back.
    renderer->GetPropertyBlock(block);
    write(block);
    renderer->SetPropertyBlock(&block);
}

void SetOnRenderer(const Handle<Renderer>& renderer, int32_t property, float value) {
    Change(renderer, [&](PropertyBlock& block) { block.SetFloat(property, value); });
}

void SetOnRenderer(const Handle<Renderer>& renderer, int32_t property, const Color& value) {
    Change(renderer, [&](PropertyBlock& block) { block.SetColor(property, value); });
}

void SetOnRenderer(const Handle<Renderer>& renderer, int32_t property, const Vector4& value) {
    Change(renderer, [&](PropertyBlock& block) { block.SetVector(property, value); });
}

void ClearOnRenderer(const Handle<Renderer>& renderer) {
    if (renderer) renderer->SetPropertyBlock(nullptr);
}

} // namespace orvanta
