/*
 * Shows what a pack may hold, opens it and presents the cards that come out. In OpenContent mode
 * SetupForm calls Open at once; in the other modes it fills the info page, and the buttons lead to
 * Open or OpenForRestPoints. The form's animation starts from EnterState, which two events can
 * reach, and for pack content it waits for both. While the deck plays, each discovered card goes
 * through PresentCard, which must let the flying cards continue. Destroy hands control back to the
 * caller through Completed.
 */
#include "tools/boxes/PackInfoTool.h"

#include "assets/resources/ResourcesManager.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "features/skins/AvailableCardClassData.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/L10N.h"
#include "render/pools/ObjectRendererConfig.h"
#include "sync/commands/ShopActions.h"
#include "tools/boxes/CardInfo.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "ui/boxes/OpenObjectSetupData.h"
#include "ui/boxes/UIAvailableCardItem.h"
#include "ui/boxes/UIFormPackInfo.h"
#include "ui/boxes/UIPackItemWidget.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Tool = PackInfoTool;
using Read = DictionaryUtils;

Ref<Tool> PackInfoTool::Create(MapView* view, SetupData setup) {
    return FactorySlot<Tool>().Create(view, std::move(setup));
}

Ref<Tool> PackInfoTool::CreateToShowFragments(MapView* view, int32_t code, Vector3 fromScreenPoint,
                                              std::string infoText) {
    // The setup is filled by position here, so the order of SetupData's members matters. Only x
    // and y of the screen point are used.
    return Create(view, {PackOpenModeType::InfoFragments, code, Vector2{fromScreenPoint.x, fromScreenPoint.y},
                         std::move(infoText)});
}

Ref<Tool> PackInfoTool::CreateToOpenContent(MapView* view, int32_t code, Vector3 fromScreenPoint,
                                            Callback<void()> completed) {
    return Create(view, {.OpenMode = PackOpenModeType::OpenContent,
                         .PackCode = code,
                         .FromScreenPoint = Vector2{fromScreenPoint.x, fromScreenPoint.y},
                         .Completed = std::move(completed)});
}

PackInfoTool::PackInfoTool(MapView* view, SetupData setup) : ToolBase(view), _setup(std::move(setup)) {}

PackInfoTool::~PackInfoTool() = default;

void PackInfoTool::Listen(bool listen) {
    // The click event is static and belongs to no single form, so it is wired and unwired with the
    // tool rather than in SetupForm.
    Wiring(this, listen)(UIAvailableCardItem::OnClickedEvent, &Tool::OnAvailableCardClicked);
}

void PackInfoTool::AddAllForms() {
    ShowFormModal<UIFormPackInfo>([this](UIFormPackInfo& form) { SetupForm(form); });
}

void PackInfoTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    ToolBase::Destroy(stopAllJobs);
    // Runs after the base has finished. The callback is taken out of _setup first, and with the
    // check above it cannot run twice.
    std::exchange(_setup.Completed, {})();
}

RectTransform* PackInfoTool::GetClaimButtonTargetForTutor() const {
    const auto* form = GetForm<UIFormPackInfo>();
    // Gives null while the form is not there.
    return form ? form->PackContentCloseButton->GetComponent<RectTransform>() : nullptr;
}

Vector2 PackInfoTool::StartPoint() const {
    // Without a given point the animation starts from the middle: (960, 540) on a screen of 1920
    // by 1080.
    return _setup.FromScreenPoint.value_or(Vector2{Screen::Width() / 2.0f, Screen::Height() / 2.0f});
}

void PackInfoTool::SetupForm(UIFormPackInfo& form) {
    using enum UIFormPackInfo::ContentMode;
    // The events are wired first, because Open at the end of this method may fill the deck, and
    // OnPackItemsRefreshed must hear of it.
    Subscribe(form.FormOpenedEvent, &Tool::OnFormOpened);
    Subscribe(form.CloseEvent, &Tool::Close);
    Subscribe(form.OpenButtonClickedEvent, &Tool::Open);
    Subscribe(form.RestPointsButtonClickedEvent, &Tool::OpenForRestPoints);
    Subscribe(form.PackItemsRefreshedEvent, &Tool::OnPackItemsRefreshed);
    Subscribe(form.PackItemClickedEvent, &Tool::OnPackItemClicked);
    Subscribe(form.OnCardDiscoveredEvent, &Tool::OnCardDiscovered);
    form.SetElemenentsToStartState();
    form.SetContentType(OpenMode() == PackOpenModeType::OpenContent ? PackContent : PackInfo);
    form.SetMode(OpenMode());
    form.HarvesterModelCode = _setup.PackCode;
    form.SetupTitle(SkinsHelper::GetPackName(_setup.PackCode));
    form.SetInfoText(_setup.InfoText);
    if (form.ContentType() == PackContent)
        Open();
    else
        SetupInfo(form);
}

void PackInfoTool::SetupInfo(UIFormPackInfo& form) {
    using Texts = GlobalConstants::CardsFragmentsConstants;
    const Dictionary* pack = Holder::ConfigQueryHelpers->GetConfigContainerByCode(IntKey(_setup.PackCode));
    // Values that the config lacks become 0 or an empty list, which hides their label groups
    // below.
    const int32_t fragments = Read::GetIntOrDefault(pack, "fragments_count", 0);
    const int32_t restPoints = Read::GetIntOrDefault(pack, "rest_points", 0);
    const auto classes = AvailableCardClassData::GetAvailableClassData(Read::GetListOrEmpty(pack, "available_classes"))
                             .value_or(std::vector<Ref<AvailableCardClassData>>());
    const bool tradesRestPoints = OpenMode() == PackOpenModeType::OpenWithRestpoints;
    // The two flags differ in one mode: InfoFragmentsWithRestpoints tells the amount but offers no
    // button to take it. With 50 rest points OpenWithRestpoints shows both label and button; with
    // 0 it shows neither, and only the claim button for the pack remains.
    const bool tellsRestPoints = tradesRestPoints || OpenMode() == PackOpenModeType::InfoFragmentsWithRestpoints;
    form.SetupCardFragmentsCount(fragments);
    form.SetupRestPoints(restPoints);
    form.SetupAvailableClassesCards(classes);
    form.SetLabelsGroupsVisibility(fragments > 0, restPoints > 0 && tellsRestPoints, !classes.empty());
    form.SetupOpenButton(Texts::ClaimPack.Text(), /*grayscale=*/false,
                         /*visible=*/tradesRestPoints || OpenMode() == PackOpenModeType::Open);
    form.SetupRestPointsButton(Texts::ClaimRestPoints.Text(), /*grayscale=*/false,
                               /*visible=*/tradesRestPoints && restPoints > 0);
}

// It opens again when a window that covered it has gone.
void PackInfoTool::OnFormOpened() {
    const auto* form = GetForm<UIFormPackInfo>();
    // The exchange lets only the first opening through. The form is tested before it, so a call
    // without a form does not use up that first time.
    if (!form || std::exchange(_packInfoFormOpened, true)) return;
    // The info page can enter at once. Pack content waits until its items are refreshed, and
    // whichever of the two events comes last calls EnterState.
    if (form->ContentType() == UIFormPackInfo::ContentMode::PackInfo || _packContentItemsRefreshed) EnterState();
}

void PackInfoTool::OnPackItemsRefreshed() {
    _packContentItemsRefreshed = true;
    if (_packInfoFormOpened) EnterState();
}

void PackInfoTool::EnterState() {
    auto* form = GetForm<UIFormPackInfo>();
    if (!form) return;
    if (form->ContentType() == UIFormPackInfo::ContentMode::PackInfo)
        form->GoToPackInfoState(StartPoint()).Forget();
    else
        form->GoToPackContentState(StartPoint(), /*fromNoneState=*/OpenMode() == PackOpenModeType::OpenContent)
            .Forget();
}

void PackInfoTool::Open() {
    if (_opened) return;
    // A caller may hand over an opening that has already been made; then no new action is run for
    // the pack.
    if (!_setup.Opening) {
        const auto opening = New<OpenContainerAction>(_setup.PackCode, /*restPoints=*/false);
        // A test only tries the action, and an empty DryRun result counts as success. Otherwise
        // the action is executed and a failure is shown to the player.
        const bool opens = _setup.Test ? opening->DryRun().empty() : ExecuteAction(opening, /*showMessage=*/true);
        if (!opens) {
            // In OpenContent mode there is no info page to fall back on, so the tool closes. In
            // the other modes the page stays, and since _opened is still false the player can try
            // again.
            if (OpenMode() == PackOpenModeType::OpenContent) Close();
            return;
        }
        _setup.Opening = opening;
    }
    _opened = true;
    if (!_setup.Test) View()->SendActions(/*notifyNow=*/true);
    const Ref<PackContentData> content = PackContentData::GetPackContentData(*_setup.Opening);
    auto* form = GetForm<UIFormPackInfo>();
    // A pack that gave nothing, or a form that has gone, ends the tool after the action has been
    // sent.
    if (!form || content->DataList.empty()) return Close();
    // The type is set before the deck is updated, because the refresh leads to EnterState, which
    // reads it.
    form->SetContentType(UIFormPackInfo::ContentMode::PackContent);
    form->UpdatePackContentDeck(content);
}

void PackInfoTool::OpenForRestPoints() {
    // Actions are sent only on success, but the tool closes either way and no cards are shown.
    if (ExecuteAction(New<OpenContainerAction>(_setup.PackCode, /*restPoints=*/true), /*showMessage=*/true))
        View()->SendActions(/*notifyNow=*/true);
    Close();
}

void PackInfoTool::OnAvailableCardClicked(UIAvailableCardItem& item) {
    auto* form = GetForm<UIFormPackInfo>();
    const Ref<AvailableCardClassData> card = item.Data();
    const std::optional<int32_t> classId = card ? Strings::ParseInt(card->ClassId) : std::nullopt;
    // The class id is text in the card's data; if it is no number, the click does nothing.
    if (!form || !classId) return;
    // A click while the popup is shown only hides it, also when it falls on another card.
    if (form->InfoPopupIsShown()) return form->HideInfoPopup();
    // A locked card tells the level that it needs in place of its description.
    const std::string text = card->Locked()
                                 ? FormatOrAsIs(GlobalConstants::CardsFragmentsConstants::CardLockedByCcPopupText,
                                                card->CcMinLevelAndCompensation.minCcLevel)
                                 : SkinsHelper::GetCardDescription(*classId);
    const float x = Holder::UICamera->CameraComponent->WorldToScreen(item.PopupMarker->Position()).x;
    const float fromMiddle = x - Screen::Width() / 2.0f;
    // Moves the popup's pivot aside for markers far from the middle. On a screen 1920 wide a
    // marker at x = 300 lies at -660, so it gets 0.3 if PivotCenterRange is 660 or less.
    const float pivot = fromMiddle <= -PivotCenterRange ? 0.3f : fromMiddle >= PivotCenterRange ? 0.7f : 0.5f;
    form->ShowInfoPopup(text, *item.PopupMarker, pivot, UIPopupWidget::ArrowPosition::bottom,
                        [isLong = Strings::Cut(text, LongText) != text](UIPopupInfoTextWidget& content) {
                            content.SetPreferredWidth(isLong ? PreferredInfoPopupWidth : -1);
                        });
}

void PackInfoTool::OnPackItemClicked(FragmentData item) {
    // An item that came as compensation has no card to tell of.
    if (!item.Compensation) ShowCardInfo(*this, item.CardClassId);
}

void PackInfoTool::OnCardDiscovered(const UIEventArgs& args) {
    UIPackItemWidget* card = nullptr;
    if (UIEventArgsWithObj::GetParamT(args, card)) PresentCard(card->Data->CardClassId).Forget();
}

static OpenObjectSetupData PresentationOf(int32_t cardClassId, const Dictionary* card) {
    using Texts = GlobalConstants::FormBuildingUpgradeConstants;
    const int32_t hero = Read::GetIntOrDefault(card, "hero_class_id", 0);
    const std::string model = Read::GetStringOrEmpty(card, "hero_prefab");
    // A hero's card takes the name of the unit, as in unit_7; a card with hero 0 takes that of its
    // object, as in shop_item_12.
    const std::string owner = L10N::GetLocalizedL10NInfo(
        hero != 0 ? Format("unit_{0}", hero) : Format("shop_item_{0}", Read::GetIntOrDefault(card, "obj_class_id", 0)));
    // The model's folder follows the same choice: a hero's model abc gives Units/abc.1, an
    // object's gives MapObjects/abc.1.
    return {.FadeInStartScale = 0,
            .FadeInCompletedScale = 1,
            .UpLabelText =
                FormatOrAsIs(Texts::TitleWithHeroSkinNameFormatText.Text(), owner, L10N::GetCardName(cardClassId)),
            .BottomLabelText = GlobalConstants::DialogStrings::ReceivedNewUnitCapital,
            .DescriptionText = SkinsHelper::GetCardDescription(cardClassId),
            .FallbackTTSCode = std::to_string(cardClassId),
            .Renderer3DPathForModel = Format("{0}/{1}.1", hero != 0 ? "Units" : "MapObjects", model),
            .RendererConfig = Holder::ResourcesManager->GetRendererConfig(Format("new_skin_{0}", model))};
}

Task<> PackInfoTool::PresentCard(int32_t cardClassId) {
    const Dictionary* card = Holder::ConfigQueryHelpers->GetConfigCardByCode(
        SkinsHelper::GetSkinCode(cardClassId, /*returnFirstLevelIfZero=*/true, /*checkVisit=*/true));
    // A card without a model has nothing to present and goes straight on to the deck.
    const bool hasModel = !Read::GetStringOrEmpty(card, "hero_prefab").empty();
    if (const auto effect =
            hasModel ? OpenObjectEffectTool::Create(View(), {PresentationOf(cardClassId, card)}) : nullptr) {
        co_await AddChildTool(effect);
        // Waits until the player has left the effect, so the next cards do not fly behind it. The
        // tool's token ends the wait with the tool.
        co_await effect->WaitDestroy(ToolCancellationToken());
    }
    // The form is fetched only now, since it may have gone during the waits. This runs for cards
    // without an effect too; otherwise the deck would stay paused.
    if (auto* form = GetForm<UIFormPackInfo>()) form->UnpauseFlyingCards();
}

} // namespace orvanta
