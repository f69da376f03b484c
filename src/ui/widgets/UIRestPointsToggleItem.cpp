/*
 * Turns one toggle item into a list of choices, using itself for the first and copies under the
 * same parent for the rest. Unusable choices stay visible but paler.
 */
#include "ui/widgets/UIRestPointsToggleItem.h"

#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Toggle.h"
#include "localisation/L10N.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIRestPointsToggleItem> registered;

UIRestPointsToggleItem::~UIRestPointsToggleItem() = default;

void UIRestPointsToggleItem::ShowChoices(const std::vector<Choice>& choices) {
    for (const Choice& choice : choices) {
        // Addresses are compared, so equal choices are still told apart. An empty list never gets
        // here and changes nothing.
        const bool isFirst = &choice == &choices.front();
        // Copies are made after this item was filled with the first choice, so everything that
        // differs is written again below. The item needs a parent.
        UIRestPointsToggleItem& item = isFirst ? *this : *SceneObject::Instantiate(*this, *GetTransform().Parent());
        item.GetTransform().SetLocalScale({1, 1, 1});
        CanvasGroup& group = item.GetSceneObject().GetOrAddComponent<CanvasGroup>();
        group.SetAlpha(choice.IsUsable ? 1 : 0.7f);
        group.SetUsable(choice.IsUsable);
        item.Code = choice.Code;
        // Code 2 looks up "rest_point_2".
        item.Label->SetText(L10N::GetLocalizedOrInputValue(Format("rest_point_{0}", choice.Code)));
    }
}

} // namespace orvanta
