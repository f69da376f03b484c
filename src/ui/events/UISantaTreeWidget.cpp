#include "ui/events/UISantaTreeWidget.h"

#include "battle/objects/MapObject.h"
#include "engine/draw/Texture.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/controls/UIExtentions.h"
#include "ui/events/UIPassRewardItem.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/quests/TaskParts.h"

namespace orvanta {

using namespace TaskParts;

static const Registered<UISantaTreeScrollItem> cell;
static const Registered<UISantaTreeWidget> sheet;

UISantaTreeScrollItem::~UISantaTreeScrollItem() = default;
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

// ---- The sheet

void UISantaTreeWidget::OnCreate() {
    UIBase::OnCreate();
    ZoText::TimeBecameInThePast.Add(this, &UISantaTreeWidget::OnTimePassed);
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
    ZoText::TimeBecameInThePast.Remove(this, &UISantaTreeWidget::OnTimePassed);
    if (scroll) {
        scroll->OnBeginDragEvent.Remove(this, &UISantaTreeWidget::OnBeginDrag);
        scroll->OnUpdateItemEvent.Remove(this, &UISantaTreeWidget::OnUpdateItem);
        scroll->GetIndexByItemName = {};
    }
    UIBase::OnRemoved();
}

void UISantaTreeWidget::OnTimePassed(ZoText& text) {
    if (&text == till.Get()) {
        till->SetText("");
        InvokeUIAction(OnSantaTreeStateChangedEvent);
    } else if (helpButton && &text == helpButton->ZoTextProp().Get()) {
        InvokeUIAction(OnHelpTimePassedEvent);
    }
}

void UISantaTreeWidget::OnInfoClick(ZO_Btn* button) {
    OnInfoEvent.ActionReference()(button ? &button->Rectangle() : nullptr);
}

void UISantaTreeWidget::Refresh(const Look& look) {
    Say(levelCounter, look.Level);
    Say(ornaments, look.Ornaments);
    Say(nextLevel, look.NextLevel);
    Say(till, look.Till);
    if (progress) progress->SetProgress(look.NextProgress);
    const auto label = [](const Handle<ZO_Btn>& button, const std::string& text, bool isUsable) {
        if (!button) return;
        button->SetText(text);
        UIExtentions::SetGrayScale(button.Get(), !isUsable); // A tap on a gray one is told why.
    };
    label(dressUpButton, look.Price, look.CanDressUp);
    label(helpButton, look.Help, look.CanAsk);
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
    if (!scroll) return;
    if (isSameLength && !forceReinit) return RefreshScroll();
    scroll->Init(int32_t(_items.size()));
    scroll->GetIndexByItemName = {this, &UISantaTreeWidget::GetIndexByItemName};
    scroll->ScrollTo(GetFirstCanClaimOrDefaultDataIndex(), /*instantly=*/true);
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
    if (scroll) scroll->ScrollTo(GetFirstCanClaimOrDefaultDataIndex(), /*instantly=*/false);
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
