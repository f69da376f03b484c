/*
 * Shows the form of effects as a modal and ends the tool when that form raises its CloseEvent, so
 * the tool lives about as long as the form is open.
 */
#include "tools/quests/TestEffectsTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/scene/Fields.h"
#include "tools/chain/ToolForms.h"
#include "ui/quests/UIFormTestEffects.h"

namespace orvanta {

static const Registered<UIFormTestEffects> form;

Ref<TestEffectsTool> TestEffectsTool::Create(MapView* view) {
    return FactorySlot<TestEffectsTool>().Create(view);
}

void TestEffectsTool::AddAllForms() {
    ShowFormModal<UIFormTestEffects>(
        [this](UIFormTestEffects& shown) { Subscribe(shown.CloseEvent, &TestEffectsTool::CloseFormHandler); });
}

} // namespace orvanta
