/*
 * Gives a container and its seal their materials, chosen by index from two lists. Both materials
 * are looked up before either renderer is touched, so one bad index leaves both as they were and
 * is logged.
 */
#include "visuals/buildings/UniversalContainerPropHolder.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UniversalContainerPropHolder> registered;

UniversalContainerPropHolder::~UniversalContainerPropHolder() = default;

// An index out of range gives an empty handle, just like an empty slot in the list. The check for
// negatives must come before the cast to size_t, which would turn -1 into a huge number.
static Handle<Material> At(const std::vector<Handle<Material>>& materials, int32_t index) {
    return index >= 0 && index < int32_t(materials.size()) ? materials[size_t(index)] : Handle<Material>();
}

void UniversalContainerPropHolder::SetupMaterials(Renderer* container, Renderer* tag, int32_t inContainerIndex,
                                                  int32_t inTagIndex) const {
    const Handle<Material> body = At(ContainerMaterialsArr, inContainerIndex), seal = At(TagMaterialsArr, inTagIndex);
    // If both are missing, only the container's is reported.
    if (!body) {
        zoLog::Fatal(this, Format("Отсутствует материал по индексу inContainerIndex: {0} в "
                                  "UniversalContainerHolder.ContainerMaterialsArr или указан неверный индекс",
                                  inContainerIndex));
    } else if (!seal) {
        zoLog::Fatal(this, Format("Отсутствует эмблема по индексу inTagIndex: {0} в "
                                  "UniversalContainerHolder.TagMaterialsArr или указан неверный индекс",
                                  inTagIndex));
    } else {
        if (container) container->SetSharedMaterial(body);
        if (tag) tag->SetSharedMaterial(seal);
    }
}

} // namespace orvanta
