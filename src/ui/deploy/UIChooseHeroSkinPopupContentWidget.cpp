/*
 * Fills the bubble in which the player picks a look for a hero. The bubble keeps a growing pool of
 * widgets cloned from one template, and each refresh hands every look to the widget at the same
 * index. The widget keeps a copy of its look for whoever handles the tap.
 */
#include "ui/deploy/UIChooseHeroSkinPopupContentWidget.h"

#include "config/texts/FormDeployUnitsConstants.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "features/skins/SkinsHelper.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIChooseHeroSkinWidget> registeredLook;
static const Registered<UIChooseHeroSkinPopupContentWidget> registered;

void UIChooseHeroSkinWidget::RefreshBase(const std::optional<PopupChooseHeroSkinItem>& data) {
    Data = data;
    // Empty data is stored, but the pictures of the last look stay as they were.
    if (!data) return;
    GetSceneObject().SetName("Skin" + std::to_string(data->SkinClassId));
    SetShown(ActiveSkinIndicator, data->ActiveSkin);
    SetShown(LevelBack, data->Level > 0);
    LevelCounter->SetText(std::to_string(data->Level));
    FormUtility::SetImageFromAtlas(Icon.Get(),
                                   std::to_string(data->SkinClassId > 0 ? data->SkinClassId : data->HeroClassId));
    SkinsHelper::CardRarityBorderSetup(
        Border.Get(),
        SkinsHelper::GetSkinCode(data->SkinClassId, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true));
}

void UIChooseHeroSkinPopupContentWidget::Refresh(const std::vector<PopupChooseHeroSkinItem>& looks) {
    Title->SetText(GlobalConstants::FormDeployUnitsConstants::ChooseHeroSkinPopupTitle);
    while (_items.size() < looks.size())
        _items.emplace_back(SceneObject::Instantiate(*itemTemplate, layout->GetTransform()));
    // Widgets are never destroyed. After 5 looks and then 3, all 5 remain and the last two are
    // hidden.
    for (size_t i = 0; i < _items.size(); ++i) {
        SetShown(_items[i], i < looks.size());
        if (i < looks.size()) _items[i]->RefreshBase(looks[i]);
    }
}

} // namespace orvanta
