/*
 * Runs the pass sheet: claiming rewards, explaining them, and scrolling to a dark matter reward. A
 * press goes through HasClaimError, which shows the reason itself when it stops the claim, then
 * ClaimReward, which waits for the limit check and executes the action; success plays the
 * animation and calls RefreshPassDeckAndResources. Info buttons lead to pack or box details or to
 * the window's shared popup, opened by OpenInfoPopup. The tool can close during either wait, so
 * both coroutines test for that before going on.
 */
#include "tools/port/OrvantaPortTool.h"
#include "app/managers/MessagesManager.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/PassConstants.h"
#include "core/collections/Extentions.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/pass/OrvantaPassData.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/rules/LibProcessor.h"
#include "sync/queue/ActionBase.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/pass/BuyPremiumPassInfoTool.h"
#include "tools/pass/PassPremiumRewardLineInfoTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/pass/UIPassBaseItem.h"
#include "ui/pass/UIPassDeckWidget.h"
#include "ui/pass/UIPassScrollItem.h"
#include "ui/pass/UIPopupPassItemInfoTextWidget.h"
#include "ui/port/UIFormOrvantaPort.h"
#include "ui/widgets/UISelectableItem.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = OrvantaPortTool;
using Texts = GlobalConstants::PassConstants;
using Type = PassRewardType;

// ---- Claims

void OrvantaPortTool::OnPassItemClickedEventHandler(UIPassBaseItem& item) {
    // The order of the tests matters: HasClaimError shows messages and opens tools, so it isn't
    // reached while another claim waits or when the cell has no data, which it dereferences.
    if (!_claims && item.Data && !HasClaimError(item)) ClaimReward(&item).Forget();
}

// Returns true if the claim stops here. Whatever the player should see, a message or a child tool,
// has been started by then, so the caller only drops the press.
bool OrvantaPortTool::HasClaimError(UIPassBaseItem& item) {
    const Ref<PassRewardData> reward = item.Data;
    const bool golden = OrvantaPassHelper::GoldenPassBought();
    if (item.State == PassRewardState::NotAvailable) {
        // Example: a Golden reward with no golden pass gives the text about activating the pass,
        // while a Free one gives the reward's own error.
        const bool needsPass = reward->passType == PassItemType::Golden && !golden;
        ShowMessage(needsPass ? std::string(Texts::ActivateGoldPassMessage.Text()) : reward->rewardError.Text());
        return true;
    }
    if (item.State == PassRewardState::LockedWithoutGoldenPass) {
        ShowPremiumRewardLineInfoTool();
        return true;
    }
    if (item.State == PassRewardState::Available) {
        const auto [allowed, error] = PassItemData::CheckClaimAvailableByRewardIdAndStars(reward.get());
        if (!allowed && !error.empty()) {
            ShowMessage(error, MessageDetailsType::Critical);
            return true;
        }
    }
    const bool lacksPass = (reward->passType == PassItemType::Free && !golden) ||
                           (reward->passType == PassItemType::Golden && !OrvantaPassHelper::DiamondPassBought());
    if (lacksPass)
        AddChildTool(
            BuyPremiumPassInfoTool::Create(View(), reward, Callback<void()>(this, &Tool::RefreshPassDeckAndResources)))
            .Forget();
    return lacksPass;
}

Task<> OrvantaPortTool::ClaimReward(Handle<UIPassBaseItem> item) {
    // Keeps the tool alive across the wait and, copied into the callback, until the action has
    // answered.
    const Ref self(this);
    const Ref<PassRewardData> reward = item->Data;
    _claims = true; // A second press must not take the next reward.
    const auto limit = co_await InventoryHelper::CheckRewardLimit(*this, reward, ToolCancellationToken());
    // Cleared before the early return, or a cancelled check would keep later presses blocked.
    _claims = false;
    if (IsDestroying() || limit == InventoryHelper::CheckRewardLimitResult::Cancel) co_return;
    OrvantaPassHelper::ExecutePassRewardAction(
        *this, reward->passType, [self, item](bool success, const Ref<ActionBase>& command) {
            if (!success) return;
            Holder::LibProcessor->ProcessRequests(true);
            OrvantaPassHelper::ControlAnimationsAfterClaim(self->View(), self.get(), item.Get(), command, {});
            self->RefreshPassDeckAndResources();
        });
}

// Unlike RefreshFormOrvantaPort, this doesn't look at the current sheet; it updates resources and
// the pass level even where the pass widget is absent.
void OrvantaPortTool::RefreshPassDeckAndResources() {
    SetupUIForm<UIFormOrvantaPort>([this](UIFormOrvantaPort& form) {
        if (!_formIsOpened) return;
        const Ref<OrvantaPassData> season = OrvantaPassHelper::GetOrvantaPassData();
        form.UpdateResources();
        form.UpdatePassProgressLevelBack(season->Has(PassItemType::Golden));
        if (!form.OrvantaPassWidget) return;
        form.OrvantaPassWidget->Refresh(season, /*passRewardIdToPoint=*/-1);
        form.OrvantaPassWidget->CheckActivateButtonActivity(season->PurchasedPasses);
    });
}

void OrvantaPortTool::OnCurrentItemChanged() {
    if (auto* form = GetForm<UIFormOrvantaPort>())
        form->UpdateSelectedItemPassProgress(OrvantaPassHelper::GetOrvantaPassData());
}

void OrvantaPortTool::ShowPremiumRewardLineInfoTool() {
    const auto closed = [this](bool activated) {
        if (activated) RefreshPassDeckAndResources();
    };
    AddChildTool(PassPremiumRewardLineInfoTool::Create(View(), Owned(this, closed))).Forget();
}

// ---- What a reward is

void OrvantaPortTool::OnPassItemInfoClickedEventHandler(UIPassBaseItem& cell) {
    const Ref<PassRewardData> reward = cell.Data;
    RectTransform* button = cell.InfoButton ? &cell.InfoButton->rectTransform() : nullptr;
    if (!reward || !button) return;
    switch (reward->type) {
    case Type::dark_matter:
        return ShowPassInventoryInfoPopup(*button, Texts::PassDarkMatterHint.Text(), /*isShortText=*/false);
    case Type::cards_chest:
        return ShowPackInfo(reward->count);
    case Type::card_full:
        return ShowPassInventoryInfoPopup(*button, SkinsHelper::GetCardDescription(reward->Number()),
                                          /*isShortText=*/false);
    case Type::rarity:
        return ShowPassInventoryInfoPopup(*button, InventoryHelper::GetInventoryDescription(reward->Number()),
                                          /*isShortText=*/false);
    case Type::box: {
        const auto box = Holder::UniversalBoxHelper->GetUniversalBoxPreviewItem(reward->code);
        return ShowUniversalBoxInfo(box ? box->code : "");
    }
    // Reached by the types without a case above: only rest_point and crystals have a short text,
    // the rest are ignored.
    default:
        if (reward->type != Type::rest_point && !Extentions::IsCrystal(reward->type)) return;
        ShowPassInventoryInfoPopup(*button,
                                   OrvantaPassHelper::GetCountAndNameByPassRewardType(reward->type, reward->count).Name,
                                   /*isShortText=*/true);
    }
}

void OrvantaPortTool::ShowPackInfo(int32_t code) {
    AddChildTool(PackInfoTool::Create(View(), {.OpenMode = PackOpenModeType::InfoFragments,
                                               .PackCode = code,
                                               .InfoText = std::string(
                                                   GlobalConstants::CardsFragmentsConstants::RestPointsLabel.Text())}))
        .Forget();
}

void OrvantaPortTool::OnGoldPassInfoClickedEventHandler(RectTransform& position, PassItemType passType) {
    const std::string_view text = passType == PassItemType::Free      ? Texts::PassMainFreeDescription.Text()
                                  : passType == PassItemType::Golden  ? Texts::PassMainGoldenDescription.Text()
                                  : passType == PassItemType::Diamond ? Texts::PassMainDiamondDescription.Text()
                                                                      : "";
    ShowPassInventoryInfoPopup(position, text, /*isShortText=*/false);
}

// OpenInfoPopup takes its text as an owned string, because it runs on after the caller's view may
// be gone. The token comes from _showInfoPopupCts, which Destroy cancels, so a popup still loading
// is dropped.
void OrvantaPortTool::ShowPassInventoryInfoPopup(RectTransform& position, std::string_view text, bool isShortText) {
    OpenInfoPopup(&position, Extentions::CapitalizeFirstLetter(text), isShortText,
                  _showInfoPopupCts.Restart({ToolCancellationToken()}))
        .Forget();
}

Task<> OrvantaPortTool::OpenInfoPopup(Handle<RectTransform> position, std::string text, bool isShortText,
                                      CancellationToken token) {
    using Bubble = UIPopupPassItemInfoTextWidget;
    const auto* form = GetForm<UIFormOrvantaPort>();
    const Handle<UIPopupWidget> popup = form ? form->InfoPopup : nullptr;
    if (!popup) co_return;
    // The window has a single InfoPopup. A press while it is shown only hides it, even if the
    // press came from another cell; the next press shows the new text.
    if (popup->IsShown()) co_return popup->Hide();
    popup->GetSceneObject().SetActive(false);
    popup->HideOnTouchesEvent = false;
    const Handle<Bubble> content = co_await popup->GetInvariantContentObject<Bubble>(token);
    if (!content || token.IsCancelled() || !position) co_return;
    content->Refresh(text);
    if (isShortText && content->Layout) content->Layout->SetEnabled(false);

    const Vector3 middle = GetForm<UIFormOrvantaPort>()->OrvantaPassWidget->Scroll->Rectangle().Position();
    const Vector3 place = position->Position();
    // Example with the middle at x 500, y 300: a button at 700, 400 gets the arrow on top and
    // pivot 0.8; one at 200, 100 gets the arrow at the bottom and 0.2. Short text uses 0.5 on
    // either side. A button exactly at the middle takes bottom and 0.2.
    const auto arrow =
        place.y > middle.y ? UIUniversalPopupWidget::ArrowPosition::top : UIUniversalPopupWidget::ArrowPosition::bottom;
    const float pivot = isShortText ? 0.5f : place.x > middle.x ? 0.8f : 0.2f;
    popup->Show(arrow, *position, pivot, [](UIUniversalPopupWidget* hidden) {
        // The content is destroyed on hiding, since InfoPopup is shared; the disabled layout of a
        // short text goes with it and can't affect the next one.
        if (hidden) hidden->RemoveContent<Bubble>(/*destroy=*/true, /*newParent=*/nullptr);
    });
}

// ---- Pointing at the pass

void OrvantaPortTool::OnPassItemsScrollBeginDragEventHandler() {
    CursorMarkerTool::Instance().Clear();
}

static bool IsDarkMatter(const Ref<PassRewardData>& reward) {
    return reward && reward->type == Type::dark_matter;
}

// Finds the first level with dark matter in its base or golden reward, scrolls there and hands the
// cell's transform to the callback, or without a callback points an arrow at it. Does nothing
// outside a BuilderMapView; if the pass data is absent or has no such reward, the callback isn't
// called.
void OrvantaPortTool::ScrollToDarkMatter(Callback<void(RectTransform*)> completed) {
    if (!dynamic_cast<BuilderMapView*>(View())) return;
    RemoveChildTool(false);
    SetupUIForm<UIFormOrvantaPort>([this, completed](UIFormOrvantaPort& form) {
        if (!_formIsOpened || !form.OrvantaPassData() || !form.OrvantaPassWidget) return;
        const auto& levels = form.OrvantaPassData()->ItemsData;
        const auto found = std::ranges::find_if(levels, [](const Ref<PassItemData>& level) {
            return IsDarkMatter(level->Rewards.PassRewardBase) || IsDarkMatter(level->Rewards.PassRewardGolden);
        });
        if (found == levels.end()) return;
        // The position in ItemsData doubles as the row number in the deck: a match at the fourth
        // level gives index 3, and row 3 is scrolled to.
        const auto index = int32_t(found - levels.begin());
        UIPassDeckWidget& deck = *form.OrvantaPassWidget;
        // The scroll is instant because the row's item is read straight after it, and a row
        // without one ends the method at the test below.
        deck.ScrollTo(index, /*instantly=*/true);
        const auto& rows = deck.Scroll->DataList();
        auto* row = index < int32_t(rows.size()) ? dynamic_cast<UIPassScrollItem*>(rows[index]->Item.Get()) : nullptr;
        if (!row) return;
        // If both cells of the level hold dark matter, the base one wins.
        const bool isFree = IsDarkMatter((*found)->Rewards.PassRewardBase);
        RectTransform* target = &(isFree ? row->PassBaseItem : row->PassGoldItem)->rectTransform();
        if (completed) return completed(target);
        const auto arrow = New<ArrowData>();
        arrow->UITarget = target;
        arrow->Type = ArrowDataType::FORMS_DATA_KEY;
        arrow->Direction = CursorMarkerDirection::South;
        View()->HighlightData(arrow);
        CursorMarkerTool::Instance().Check();
    });
}

} // namespace orvanta
