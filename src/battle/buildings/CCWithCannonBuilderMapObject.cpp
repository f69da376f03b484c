/*
 * Keeps the cannon module on a command center in step with the cannon's own level and with the
 * building's state. Initialize lets the base set the object up first and then calls InitCannon,
 * which changes the module only when the level differs from the remembered one. Each change of
 * state passes on to the view whether scaffolding is needed.
 */
#include "battle/buildings/CCWithCannonBuilderMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "engine/base/ClassInfo.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "visuals/cannon/CCWithCannonModuleVC.h"

namespace orvanta {

using namespace objects;

static const Registered<CCWithCannonBuilderMapObject> registered;

CCWithCannonBuilderMapObject::~CCWithCannonBuilderMapObject() = default;

Ref<Dictionary> CCWithCannonBuilderMapObject::GetCC_CannonConfig(int32_t ccCode) {
    // Code 0 is not looked up; the caller gets a new empty item and need not check for null.
    Dictionary* item = ccCode != 0 ? ItemOf(ccCode) : nullptr;
    return item ? Ref(item) : New<Dictionary>();
}

int32_t CCWithCannonBuilderMapObject::CannonCode() const {
    return CCWithCannonMapObjectHelper::CannonCode(*this);
}

int32_t CCWithCannonBuilderMapObject::CannonCodeOrDefault() const {
    return CCWithCannonMapObjectHelper::CannonCodeOrDefault(*this);
}

int32_t CCWithCannonBuilderMapObject::CannonLvl(int32_t defaultLvl) const {
    return IntIn(ItemOf(CannonCodeOrDefault()), "level", defaultLvl);
}

void CCWithCannonBuilderMapObject::InitCannon() {
    // The cannon has a level of its own, which differs from that of the center.
    const int32_t level = CannonLvl(-1);
    // With 2 remembered and 3 read, 3 is stored and the module changes; a second call finds 3 and
    // does nothing. A missing level reads as -1, the starting value, and changes nothing either.
    if (std::exchange(_cannonLvl, level) != level) OnChangeCannonLvl(level);
}

// The highlight is begun anew, so that it covers the new model.
void CCWithCannonBuilderMapObject::OnChangeCannonLvl(int32_t in_newLvl) {
    auto* view = As<CCWithCannonModuleVC>(EffectsController.Get());
    if (!view) return;
    if (Selected()) StopSelectHighlight();
    view->ChangeModule(in_newLvl, /*playIdle=*/true);
    if (Selected()) HighlightOnSelectMgr::instance().StartHiglightSelectForObject(GameObject());
}

void CCWithCannonBuilderMapObject::CheckCcCannonScaffolding() {
    // The same call puts the scaffolding up and takes it down, depending on whether the center
    // works.
    if (auto* view = As<CCWithCannonModuleVC>(EffectsController.Get()))
        view->CheckScaffolding(ObjStateIs<WorkingProcessState>(), /*instant=*/false);
}

void CCWithCannonBuilderMapObject::OnStateChanged() {
    CommandCenterBuilderMapObject::OnStateChanged();
    CheckCcCannonScaffolding();
}

MapObject::Names CCWithCannonBuilderMapObject::GetPrewarmLabels() const {
    Names labels = CommandCenterBuilderMapObject::GetPrewarmLabels();
    CCWithCannonMapObjectHelper::AddPrewarmLabels(*this, labels);
    return labels;
}

void CCWithCannonBuilderMapObject::Initialize(const Dictionary& objData) {
    CommandCenterBuilderMapObject::Initialize(objData);
    InitCannon();
}

} // namespace orvanta
