#include "ui/events/UISantaTreeWidget.h"

#include "battle/objects/MapObject.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/SantaTreeConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/draw/Texture.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/controls/UIExtentions.h"
#include "ui/events/UIPassRewardItem.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/quests/TaskParts.h"

namespace orvanta {

using namespace TaskParts;
using GlobalConstants::DialogStrings;
using Texts = GlobalConstants::SantaTreeConstants;

static const Registered<UISantaTreeScrollItem> cell;
static const Registered<UISantaTreeProgress> bar;
static const Registered<UISantaTreeWidget> sheet;

UISantaTreeScrollItem::~UISantaTreeScrollItem() = default;
UISantaTreeProgress::~UISantaTreeProgress() = default;
UISantaTreeWidget::~UISantaTreeWidget() = default;

// ---- One level

void UISantaTreeScrollItem::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    const auto level = As<SpecialEventItemData>(data);
    if (!level) return;
    Say(levelCounter, std::to_string(level->Id));
    if (progress) progress->SetProgress(level->Progress);
    Show(treeIcon, FormUtility::SetImageFromAtlas(treeIcon.Get(), level->IconId));
    _treeScale = level->IconScale;
    ShowLogo(*level);
    SetupRenderer(level->RendererCode);
    if (passRewardItem) passRewardItem->RefreshBase(data);
    KeepTheSizeOfTheTree();
}

void UISantaTreeScrollItem::OnFrame() {
    UIScrollItem::OnFrame();
    KeepTheSizeOfTheTree();
}

void UISantaTreeScrollItem::KeepTheSizeOfTheTree() { // while its cell grows and shrinks with the carousel
    const Vector3 scale = GetTransform().LocalScale();
    if (treeIcon && scale.x > 0 && scale.y > 0)
        treeIcon->GetTransform().SetLocalScale({_treeScale / scale.x, _treeScale / scale.y, 1});
}

void UISantaTreeScrollItem::ShowLogo(const SpecialEventItemData& level) {
    Show(LeftLogoIcon, false);
    Show(LeftLogoIconGlow, false);
    _logoId = level.LeftLogoId;
    if (!LeftLogoIcon) return;
    if (_logoSize == Vector2()) _logoSize = LeftLogoIcon->Rectangle().SizeDelta();
    const float scale = level.LogosScale;
    ChristmasHelper::DownloadLogo(_logoId, [self = Handle(this), scale](const std::string& id, Handle<Texture> logo) {
        if (!self || self->_logoId != id || !self->LeftLogoIcon || !logo) return;
        RectTransform& place = self->LeftLogoIcon->Rectangle();
        Show(self->LeftLogoIcon, true);
        Show(self->LeftLogoIconGlow, true);
        self->LeftLogoIcon->SetTexture(logo);
        const Vector2 size = FormUtility::Adjust(self->_logoSize, {float(logo->Width()), float(logo->Height())});
        place.SetSizeDelta(size * ChristmasHelper::GetLogoScale(id));
        place.SetLocalScale({scale, scale, 1});
        place.SetAnchoredPosition({ChristmasHelper::GetLogoOffset(id, /*leftLogo=*/true), place.AnchoredPosition().y});
    });
}

void UISantaTreeScrollItem::SetupRenderer(const std::string& code) {
    if (!uiRenderer) return;
    if (code.empty()) return Show(uiRenderer, false);
    const auto show = [self = Handle(this)](bool isThere) {
        if (self) Show(self->uiRenderer, isThere);
    };
    FormUtility::SetModelToRendererAsync(uiRenderer, "Decor/" + code, DestroyToken(), show).Forget();
}

// ---- The way to the next gift

void UISantaTreeProgress::Refresh(const SpecialEventItemData* nextOrMaxAvailableDataItem) {
    const SpecialEventItemData* next = nextOrMaxAvailableDataItem;
    Show(Progress, next);
    if (!next) return;
    const auto digits = [](int32_t count) { return TextHelper::ToDigitNumber(count, /*smallSpaceSeparator=*/true); };
    const bool isMaxed = next->IsMaxedInWorld && next->Progress >= 1;
    Say(Counter, Format("{0}/{1}", digits(next->ResourcesHave),
                        isMaxed ? Format("#Y{0}##", DialogStrings::Maxed) : digits(next->BuildCost->Value)));
    if (Progress) Progress->SetProgress(next->Progress);
}

// ---- The sheet

void UISantaTreeWidget::OnCreate() {
    UIBase::OnCreate();
    if (!scroll) return;
    scroll->OnBeginDragEvent.Add(this, &UISantaTreeWidget::OnBeginDrag);
    scroll->OnUpdateItemEvent.Add(this, &UISantaTreeWidget::OnUpdateItem);
}

void UISantaTreeWidget::OnStart() {
    UIBase::OnStart();
    if (!std::exchange(_christmasOpenSoundPlayedThisSession, true))
        MasterAudioHelper::Play2DSound("gui", "christmas_open");
}

void UISantaTreeWidget::OnRemoved() {
    if (scroll) {
        scroll->OnBeginDragEvent.Remove(this, &UISantaTreeWidget::OnBeginDrag);
        scroll->OnUpdateItemEvent.Remove(this, &UISantaTreeWidget::OnUpdateItem);
        scroll->GetIndexByItemName = {};
    }
    UIBase::OnRemoved();
}

void UISantaTreeWidget::OnInfoClick(ZO_Btn* button) {
    OnInfoEvent.ActionReference()(button ? &button->Rectangle() : nullptr);
}

void UISantaTreeWidget::SetupLevelText(int32_t current, int32_t max) {
    Say(levelCounter, FormatOrAsIs(Texts::LevelLabel.Text(), Format("{0}/{1}", current, max)));
}

void UISantaTreeWidget::SetupDressUpButtonText(const CostValueType& cost, bool isMaxed, bool isGrayScaled) {
    if (!dressUpButton) return;
    const std::string price = cost.GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/true,
                                                  /*showPlus=*/false);
    dressUpButton->SetText(isMaxed ? std::string(DialogStrings::Maxed) : std::string(Texts::DressUp) + " " + price);
    UIExtentions::SetGrayScale(dressUpButton.Get(), isGrayScaled); // A tap on a gray one is told why.
}

void UISantaTreeWidget::SetupOrnamentsCounter(const CostValueType& held) {
    Say(ornaments, held.GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/true, /*showPlus=*/false));
}

void UISantaTreeWidget::RefreshIcon(const Ref<MapObject>& tree) {
    if (!renderer || !tree) return Show(renderer, false);
    FormUtility::SetModelToRenderer(renderer, tree, /*in_isUnit=*/false, std::to_string(tree->Code()),
                                    std::to_string(tree->ClassId()), "1", "", DestroyToken())
        .Forget();
}

void UISantaTreeWidget::RefreshScroll(ChristmasHelper::Levels levels, bool forceReinit) {
    const bool isSameLength = levels.size() == _items.size();
    _items = std::move(levels);
    if (isSameLength && !forceReinit) return RefreshScroll();
    InitializeScroll(int32_t(_items.size()));
    ScrollTo(GetFirstCanClaimOrDefaultDataIndex(), /*instantly=*/true);
}

void UISantaTreeWidget::InitializeScroll(int32_t count) {
    if (!scroll) return;
    scroll->Init(count);
    scroll->GetIndexByItemName = {this, &UISantaTreeWidget::GetIndexByItemName};
}

void UISantaTreeWidget::ScrollTo(int32_t index, bool instantly) {
    if (scroll) scroll->ScrollTo(index, instantly);
}

void UISantaTreeWidget::RefreshScroll() {
    if (scroll) scroll->RefreshScrollItems();
}

void UISantaTreeWidget::PlayDressUpAnimation() {
    if (!renderer) return;
    Transform& tree = renderer->GetTransform();
    Tweens::KillAll(tree);
    tree.SetLocalScale({1, 1, 1});
    Tweens::Punch(tree, {0.25f, 0.25f, 0.25f}, 0.5f, 3, 0.5f)->SetUnscaled();
}

void UISantaTreeWidget::ScrollToFirstCanClaimOrDefaultDataIndex() {
    ScrollTo(GetFirstCanClaimOrDefaultDataIndex(), /*instantly=*/false);
}

int32_t UISantaTreeWidget::GetFirstCanClaimOrDefaultDataIndex() const {
    if (_items.empty()) return 0;
    const auto first = [this](const auto& wanted) {
        const auto found = std::ranges::find_if(_items, wanted);
        return found == _items.end() ? -1 : int32_t(found - _items.begin());
    };
    const int32_t claimable = first([](const auto& level) { return level->CanClaim(); });
    return claimable >= 0 ? claimable : first([](const auto& level) { return level->Selected; });
}

int32_t UISantaTreeWidget::GetIndexByItemName(const std::string& name) const {
    const auto found = std::ranges::find(_items, name, [](const auto& level) { return level->Name(); });
    return found == _items.end() ? -1 : int32_t(found - _items.begin());
}

void UISantaTreeWidget::OnUpdateItem(int32_t index, ZoSimpleHScroll::ScrollData& slot) {
    if (index < 0 || index >= int32_t(_items.size()) || !slot.Item) return;
    slot.SetOverrideScale(_items[size_t(index)]->Selected ? 0.9f : 0);
    slot.Item->RefreshBase(_items[size_t(index)]);
}

} // namespace orvanta
