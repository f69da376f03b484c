#include "ui/boxes/UIPackItemWidget.h"

#include "config/texts/CardsFragmentsConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Tween.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "sync/commands/FragmentData.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "ui/forms/FormUtility.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/text/ZoText.h"
#include <set>

namespace orvanta {

static const Registered<UIPackItemWidget> card;
static const Registered<UIDeckPackContentItemWidget> deck;

Ref<PackContentData> PackContentData::GetPackContentData(const ActionBase& opening) {
    const auto content = New<PackContentData>();
    content->DataList = OpenContainerAction::GetFragmentsReceived(opening);
    std::set<int32_t> discovered;
    for (FragmentData& fragment : content->DataList) {
        if (fragment.Compensation) continue;
        const int32_t card = fragment.CardClassId;
        fragment.Rarity = EnumNamed<RarityType>(DictionaryUtils::GetStringOrEmpty(
                                                    SkinsHelper::GetFirstLevelCardConfigByClassId(card), "rarity"))
                              .value_or(RarityType{});
        if (!SkinsHelper::SkinFirstLevelActivated(card) && SkinsHelper::CanUpgrade(card) &&
            discovered.insert(card).second)
            fragment.DiscoveredTextValue = "discovered";
    }
    return content;
}

UIPackItemWidget::~UIPackItemWidget() = default;

void UIPackItemWidget::Refresh(const FragmentData& data, bool NoScale) {
    Data = data;
    DisableAllLogicalGroups();
    EnableLogicalGroup(data.Compensation ? "compensation" : "normal");
    CanUpgradeGroup->SetActive(false);
    SetInteractable(false);
    if (data.Compensation) {
        Compensation->SetText(data.Compensation->GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/false,
                                                                /*showPlus=*/false));
        CompensationIcon->GetSceneObject().SetActive(
            FormUtility::SetupImageToResourceIcon(data.Compensation->Type, CompensationIcon.Get()));
        return;
    }
    FormUtility::SetImageFromAtlas(Icon.Get(), IntKey(data.CardClassId));
    Border->SetColor(GlobalConstants::CardsFragmentsConstants::GetContainerItemColorsByRarity(data.Rarity).first);
    CardName->SetText(L10N::GetCardFragmentName(data.CardClassId, data.FragmentNum));
    const std::string total = TextHelper::ToDigitNumber(data.FragmentsTotalCount);
    LevelCounter->SetText(data.LevelMaxed() ? total : total + "/" + TextHelper::ToDigitNumber(data.NeedFragments));
    PlusCounter->GetSceneObject().SetActive(!NoScale);
    PlusCounter->SetCounterValue(1);
    SetProgress(data.LevelMaxed() ? 1 : 0);
}

void UIPackItemWidget::SetProgress(float share) {
    ProgressFill->SetLocalScale({share, 1, 1});
}

void UIPackItemWidget::SetInteractable(bool interactable) {
    AlphaGroup->SetUsable(interactable);
}

Task<> UIPackItemWidget::ShowAndStartRefreshProgress() {
    co_await Frame::Delay(UPDATE_PLUS_COUNTER_DELAY, TimeKind::Real, DestroyToken());
    if (!Data || Data->Compensation) co_return;
    PlusCounter->SetCounterValue(Data->Count);
    if (Data->LevelMaxed()) co_return;
    const Ref<Tween> filling =
        Tweens::Run(0, Data->Progress, PlusCounter->SmoothTime, [this](float share) { SetProgress(share); });
    Tween::StartLater(filling->SetUnscaled()->SetOwner(GetSceneObject()));
}

void UIPackItemWidget::ShowCanUpdate() {
    CanUpgradeGroup->SetActive(Data && !Data->Compensation && Data->CanUpgrade());
}

// Each frame closes in on the target from where the card is now.
Task<> UIPackItemWidget::Fly(float flyTime, Vector3 from, Vector3 to) {
    const Ref self(this);
    Transform& place = GetTransform();
    float scale = InitialAppearanceScale;
    place.SetPosition(from);
    for (float time = 0; time < flyTime;) {
        place.SetLocalScale({scale, scale, scale});
        AlphaGroup->SetAlpha(std::min(time / BecameVisibleByAlphaTime, 1.0f));
        if (co_await Frame::Next(DestroyToken()).Quietly()) co_return;
        time += Time::UnscaledDelta() * _localAnimationsSpeed;
        const float share = std::min(time / flyTime, 1.0f);
        place.SetPosition(Lerp(place.Position(), to, Eased(Ease::OutSine, share)));
        scale += share * (1 - scale);
    }
}

void UIPackItemWidget::ChangeSpeed(float speed) {
    _localAnimationsSpeed = speed;
    PlusCounter->ChangeSpeed(speed);
}

void UIDeckPackContentItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto content = As<PackContentData>(data);
    if (!content) return;
    auto cards = GetSceneObject().GetComponentsBelow<UIPackItemWidget>(Search::WithInactive);
    while (cards.size() < content->DataList.size())
        cards.push_back(SceneObject::Instantiate(*ItemPrefab, GetTransform()));
    for (size_t i = 0; i < cards.size(); ++i) {
        cards[i]->GetSceneObject().SetActive(i < content->DataList.size());
        cards[i]->AlphaGroup->SetAlpha(0); // It shows when its copy has landed.
        if (i < content->DataList.size()) cards[i]->Refresh(content->DataList[i], /*NoScale=*/false);
    }
}

} // namespace orvanta
