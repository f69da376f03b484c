/*
 * Sets up a scene object whose renderer draws an initially empty mesh, for a manager to fill, and
 * destroys the two together.
 */
#include "render/managers/MergedMesh.h"

#include "app/signals/BattleSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

// Drawer is added to Carrier, so Carrier must stay declared before it in the class: members are
// initialised in the order of declaration, not in the order of this list.
MergedMesh::MergedMesh(const std::string& name, int32_t sortingOrder)
    : Carrier(&SceneObject::Create(name))
    , Drawer(&Carrier->AddComponent<MeshRenderer>())
    , Merged(Mesh::Make(name)) {
    Drawer->SetSortingOrder(sortingOrder);
    Drawer->SetCastsShadows(ShadowCasting::Off);
    Carrier->GetOrAddComponent<MeshFilter>().SetMesh(Merged);
}

MergedMesh::~MergedMesh() {
    DestroyObject(Carrier);
    DestroyObject(Merged);
}

void MergedMesh::Rename(const std::string& name) {
    if (Carrier) Carrier->SetName(name);
    if (Merged) Merged->SetName(name);
}

void MergedMesh::SetActive(bool active) {
    if (Carrier) Carrier->SetActive(active);
}

void MergedMesh::AnnounceAsPartOfMap() const {
    StaticDependenciesHolder::Signals->Fire(NewNotPoolGameObjectsSignal{{Carrier}});
}

} // namespace orvanta
