// This file shows the card's model, and the skins of a hero or of the ship.

#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "config/texts/CardsFragmentsConstants.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/ui/Image.h"
#include "features/skins/CardsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/skins/SkinnableViewModels.h"
#include "ui/skins/UIHeroFragmentsDisplayWidget.h"
#include "ui/skins/UIHeroSkinItemWidget.h"
#include "visuals/controllers/HeroViewControllerBase.h"

namespace orvanta {

using Form = UIFormInfoAndUpgrade;
using SkinState = SkinsHelper::SkinState;

// ---- The model

Task<> UIFormInfoAndUpgrade::SetupRenderer(bool ignoreHeroSkinSetup, std::optional<int32_t> skinClassId,
                                           Callback<void()> cbSetModel) {
    // The wait gives true when it was cancelled. Setup is tested after the wait and not before,
    // since it can change while the opening animation runs. The data below is collected after it
    // for the same reason.
    if (co_await Frame::Until([this] { return openAnimationCompleted; }, cts.Token()).Quietly() || !Setup) co_return;
    InfoSetupData data = GetSetupData();
    data.IgnoreHeroSkinSetup = ignoreHeroSkinSetup;
    data.SkinClassId = skinClassId;
    // These callbacks hold the Model and not the form, so they do not depend on the form still
    // being there.
    data.SetRendererActiveCallback = [model = Model](bool active) { SetShown(model, active); };
    data.SetupIconCallback = {this, &Form::SetupIcon};
    data.SetModelToRendererByPathForModelCallback =
        Owned(this, [this](std::string path, Callback<void(bool)> loaded) -> Task<> {
            // The inner lambda is the coroutine and captures nothing. Parameters are copied into
            // the coroutine's frame, while captures stay in the lambda object, which may be gone
            // when the load resumes. The Ref also keeps the form alive until the load ends.
            const auto load = [](Ref<Form> form, std::string wanted, Callback<void(bool)> told) -> Task<> {
                co_await FormUtility::SetModelToRendererAsync(form->Model, std::move(wanted), form->cts.Token(),
                                                              std::move(told));
            };
            return load(Ref(this), std::move(path), std::move(loaded));
        });
    data.SetModelToRendererCallback = Owned(
        this, [this](std::string code, const InfoSetupData& wanted) { return LoadModel(std::move(code), wanted); });
    data.SetupModelDelegateCallback = [model = Model](MapObject* object, Info* card) {
        if (model) card->SetupModelDelegate(*model, object);
    };
    co_await InfoUpgradeSetupHelper::SetupRendererForInfoUpgradeView(std::move(data));
    // The form can be destroyed while the model loads, and then the callback is not called.
    if (!IsFormDestroyed()) cbSetModel();
}

Task<> UIFormInfoAndUpgrade::LoadModel(std::string code, InfoSetupData data) {
    // A skin takes precedence over the plain model, unless the caller asked to ignore skins, as
    // the own look does. The plain code is loaded only when the object has no skin to show.
    if (!data.IgnoreHeroSkinSetup && co_await SetHeroSkinModelToRenderer(data)) co_return;
    // The plain model replaces the skin, so the remembered code must go; otherwise choosing that
    // skin again would count as already shown and load nothing. Raising the request number keeps a
    // skin load still under way from writing its code back.
    lastHeroSkinPrefabCodeForRenderer.clear();
    ++_modelRequest;
    co_await FormUtility::SetModelToRenderer(Model, std::move(code), std::move(data));
}

// It gives false when the object shows no skin.
Task<bool> UIFormInfoAndUpgrade::SetHeroSkinModelToRenderer(InfoSetupData data) {
    std::string code;
    if (!InfoUpgradeSetupHelper::GetSkinCode(Setup.get(), SelectedObject(), code, data.SkinClassId)) co_return false;
    // This skin is already on show, so it is not loaded again. The answer is still true, because a
    // skin is shown and the caller must not load the plain model over it.
    if (code == lastHeroSkinPrefabCodeForRenderer) co_return true;
    lastHeroSkinPrefabCodeForRenderer.clear();
    // Each load takes a number. If skin A waits with 5 and a tap on skin B takes 6, A finds 5 != 6
    // when it ends and does not record itself as the skin on show.
    const int32_t request = ++_modelRequest;
    const Handle<SceneObject> before = Model->ObjectToRender();
    co_await FormUtility::SetModelToRenderer(Model, code, std::move(data));
    // The code is remembered only if the rendered object has really changed. After a load that
    // left the old object in place, the next try loads again instead of stopping at the check
    // above.
    if (Model && request == _modelRequest && Model->ObjectToRender() != before.Get())
        lastHeroSkinPrefabCodeForRenderer = code;
    co_return true;
}

Task<> UIFormInfoAndUpgrade::ShowSkinModel(int32_t skinClassId) {
    InfoSetupData data = GetSetupData();
    data.SkinClassId = skinClassId;
    if (!co_await SetHeroSkinModelToRenderer(std::move(data))) co_return;
    // The sound comes three frames after the model, and not at all if the wait is cancelled.
    if (!co_await Frame::Skip(3, cts.Token()).Quietly()) PlaySoundHero();
}

void UIFormInfoAndUpgrade::SetupIcon(int32_t unitClass) {
    if (ModelGroupIcon)
        SetShown(ModelGroupIcon, FormUtility::SetImageFromAtlas(ModelGroupIcon.Get(), std::to_string(unitClass)));
}

void UIFormInfoAndUpgrade::PlaySoundHero() {
    // Nothing is played while no object is rendered, or when the object has no hero controller.
    auto* hero = Model->ObjectToRender() ? Model->ObjectToRender()->GetComponent<HeroViewControllerBase>() : nullptr;
    if (hero) hero->SetupForUIRender(cards::Holds(GlobalConstants::HeroesClassIds::IdsList, ClassId()));
}

// ---- The list of skins

Hero* UIFormInfoAndUpgrade::GetHeroObject() const {
    return cards::HeroOf(SelectedObject());
}

std::optional<int32_t> UIFormInfoAndUpgrade::GetSkinnedObjectId() const {
    // A ship wears its skin itself, while on other cards the hero of the selected object does. The
    // result is empty when there is no such wearer, and the skin panel is then switched off.
    const MapObject* wearer = Setup && Setup->ShipMode ? SelectedObject() : GetHeroObject();
    return wearer ? std::optional(wearer->ObjectId()) : std::nullopt;
}

bool UIFormInfoAndUpgrade::IsItNoSkinItem(int32_t itemClassId) const {
    // The list holds the own look as an item with the object's own class id, so that id stands for
    // wearing no skin.
    return CurrentObjectData && itemClassId == ClassId();
}

void UIFormInfoAndUpgrade::RefreshHeroSkinsScroll() {
    if (Setup) FillSkinsScroll().Forget();
}

Task<> UIFormInfoAndUpgrade::FillSkinsScroll() {
    if (co_await Frame::Next(cts.Token()).Quietly()) co_return;
    InfoSkinsModel skins;
    for (const SkinnableItem& skin :
         StaticDependenciesHolder::CardsHelper->GetInfoAndUpgradeModel(ClassId(), GetSkinnedObjectId().value_or(0))
             .Skins)
        skins.Items.push_back(New<SkinnableItemViewModel>(skin));
    // One view model serves all refills. It gets the new skins each time but is given to the
    // holder only when the holder has another one.
    if (!_skinsViewModel) _skinsViewModel = New<InfoSkinsViewModel>();
    SetShown(SkinsHolder, true);
    _skinsViewModel->SetModel(std::move(skins));
    if (SkinsHolder->ViewModel() != Ref<IViewModel>(_skinsViewModel)) SkinsHolder->SetViewModel(_skinsViewModel);
}

// The list starts at the skin that is worn. Filled again, it keeps the skin that the player was looking at.
void UIFormInfoAndUpgrade::OnSkinsScrollPopulatedEventHandler(InfoSkinsViewModel& sender) {
    // An event from a view model that the form no longer uses is ignored.
    if (&sender != _skinsViewModel.get()) return;
    const auto worn = std::ranges::find_if(sender.Items, [](const auto& skin) { return skin->IsActive.Value(); });
    if (worn == sender.Items.end()) return;
    // With skin 10 worn and 12 selected before, 12 is chosen if it is still listed and 10 if not.
    // When no skin is marked as worn, the method has already returned and nothing is chosen.
    const Ref<SkinnableItemViewModel> chosen =
        sender.GetSkin(SelectedSkinClassId) ? Ref(sender.GetSkin(SelectedSkinClassId)) : *worn;
    // The exchange lets the jump happen once. Later refills leave the scroll position alone, so
    // the list does not move under the player's finger.
    if (std::exchange(firstSkinsScrollRefresh, false))
        sender.ScrollToSkinByClassId(chosen->Model.ClassId(), /*smooth=*/false);
    // The choice goes through the tap handler, so listeners hear of it just as they do of a tap.
    OnSkinClickedHandler(*chosen);
}

void UIFormInfoAndUpgrade::OnSkinClickedHandler(SkinnableItemViewModel& viewModel) {
    if (!_skinsViewModel) return;
    const int32_t classId = viewModel.Model.ClassId();
    Tell(HeroSkinItemWidgetClickedEvent, classId);
    _skinsViewModel->SelectSkin(classId);
}

void UIFormInfoAndUpgrade::HeroSkinItemWidgetClickedEventHandler(UIHeroSkinItemWidget& sender) {
    if (sender.Data()) Tell(HeroSkinItemWidgetClickedEvent, sender.ClassId());
}

void UIFormInfoAndUpgrade::SetActiveSkin(int32_t classId) {
    // 0 means that no skin is worn, and the own look is then marked, which is listed under
    // ClassId().
    if (_skinsViewModel) _skinsViewModel->SetActiveSkin(classId != 0 ? classId : ClassId());
}

// ---- The chosen skin

void UIFormInfoAndUpgrade::TellOfSkin(const UIAction<>& action) {
    if (FragmentsDisplay->Data()) Tell(action, FragmentsDisplay->Data());
}

std::string UIFormInfoAndUpgrade::GetFragmentsText(int32_t cardClassId, int32_t count, int32_t totalCount) {
    const std::optional<int32_t> limit = SkinsHelper::GetFragmentsLimit(cardClassId);
    // #R and #G open a coloured part and ## closes it. With a limit of 50, a count of 50 and a
    // total of 10 the text is "#R50###G/10##"; with a total of 0 it is "#R50##".
    if (limit && count >= *limit) return Format(totalCount != 0 ? "#R{0}###G/{1}##" : "#R{0}##", count, totalCount);
    // Below the limit, or without one, 3 of 10 gives a plain "3/10", 12 of 10 gives "#G12/10##",
    // and a total of 0 gives just the count in "#G12##".
    return Format(count < totalCount ? "{0}/{1}" : totalCount != 0 ? "#G{0}/{1}##" : "#G{0}##", count, totalCount);
}

static void CountFragments(HeroFragmentsData& data) {
    const int32_t total = SkinsHelper::GetFragmentsToNextLevel(data.CardClassId);
    // A total of 0 means that there is no next level to collect for. Every count of 0 or more then
    // passes count >= total below.
    data.LevelMaxed = total == 0;
    for (const int32_t count : SkinsHelper::GetCardFragments(data.CardClassId))
        data.Fragments.push_back({data.CardClassId, int32_t(data.Fragments.size()) + 1, count, total, count >= total,
                                  Form::GetFragmentsText(data.CardClassId, count, total)});
}

void UIFormInfoAndUpgrade::SetupSkinsFragmentsDisplay(int32_t cardClassId, bool isOurProfile) {
    // The old content is hidden at once, before the new skin is worked out, so the two are not
    // seen mixed.
    FragmentsDisplay->Hide(/*instantly=*/true);
    const std::optional<int32_t> wearer = GetSkinnedObjectId();
    // Without a card or a wearer there is nothing to describe, so the panel and both apply buttons
    // go off.
    if (cardClassId <= 0 || !wearer) {
        FragmentsDisplay->SwitchOffActivity();
        return DisableApplySkinButton();
    }
    const auto data = New<HeroFragmentsData>();
    data->HeroId = *wearer;
    data->NoSkinItem = IsItNoSkinItem(cardClassId);
    data->InfoMode = _shown.Info;
    data->IsWatchingProfile = _shown.IsWatchingProfile;
    data->IsOurProfile = isOurProfile;
    data->Ship = Setup->ShipMode;
    if (data->NoSkinItem) {
        // The own look has no card, so CardClassId stays unset and no fragments are counted. Its
        // model is loaded with skins ignored, or the worn skin would come back in its place.
        data->SkinState = SkinState::CanReset;
        data->NoSkinItemDescription = CurrentObjectDescription;
        SetupRenderer(/*ignoreHeroSkinSetup=*/true, std::nullopt, {this, &Form::PlaySoundHero}).Forget();
    } else {
        data->CardClassId = cardClassId;
        data->SkinState = data->Ship ? SkinsHelper::GetSkinStateForObj(*wearer, cardClassId)
                                     : SkinsHelper::GetSkinState(*wearer, cardClassId);
        CountFragments(*data);
        // The load is not waited for: the button and the panel below are filled while the model is
        // still on its way.
        ShowSkinModel(cardClassId).Forget();
    }
    SetupApplyHeroSkinButton(*data);
    FragmentsDisplay->Setup(data);
}

// A skin is taken off by putting on the own look.
void UIFormInfoAndUpgrade::SetupApplyHeroSkinButton(const HeroFragmentsData& data) {
    // The own look can be put on unless the list marks it as worn already. Without a list, or
    // without that item, it counts as not worn. A skin needs its first level activated and must
    // not be worn yet.
    const SkinnableItemViewModel* ownLook = _skinsViewModel ? _skinsViewModel->GetSkin(ClassId()) : nullptr;
    const bool canChange = data.NoSkinItem ? !ownLook || !ownLook->IsActive.Value()
                                           : SkinsHelper::SkinFirstLevelActivated(data.CardClassId) &&
                                                 data.SkinState != SkinState::CanReset;
    const Handle<ZO_Btn>& button = data.Ship ? ApplyShipSkinButton : ApplyHeroSkinButton;
    // A skin can be changed only from an info card, at home, and not while watching a profile.
    SetShown(button, canChange && _shown.Info && cards::IsAtHome() && !_shown.IsWatchingProfile);
    // CanReset alone is not enough, because the own look carries that state as well and would be
    // taken for a worn skin.
    const bool isWorn = !data.NoSkinItem && data.SkinState == SkinState::CanReset;
    SetTextToApplyButton(isWorn ? GlobalConstants::CardsFragmentsConstants::ResetSkinButtonText
                                : GlobalConstants::FormBuildingUpgradeConstants::ActivateHeroSkinButtonText);
    button->SetStyle(isWorn ? HeroSkinResetButtonStyle : HeroSkinApplyButonStyle);
    UIExtentions::SetGrayScale(button.Get(), data.SkinState == SkinState::NotAvailable);
}

void UIFormInfoAndUpgrade::SetTextToApplyButton(std::string_view text) {
    ApplyHeroSkinButton->SetText(text);
    if (ApplyShipSkinButton) ApplyShipSkinButton->SetText(text);
}

void UIFormInfoAndUpgrade::DisableApplySkinButton() {
    SetShown(ApplyHeroSkinButton, false);
    SetShown(ApplyShipSkinButton, false);
}

void UIFormInfoAndUpgrade::StartCardFragmentsAnimation(Callback<void()> completedCallback, int32_t classId) {
    const UISkinnableItemWidget* widget = _skinsViewModel ? _skinsViewModel->GetSkinWidget(classId) : nullptr;
    // The callback is called on this path too, at once, so a caller that waits for the end is not
    // left hanging.
    if (!widget) return completedCallback();
    const Handle<Transform> target = widget->LevelCounterTarget;
    FragmentsDisplay->StartCardFragmentsAnimation(target->Position(),
                                                  [form = Handle<Form>(this), target, completedCallback] {
                                                      // The form or the widget may be gone when the
                                                      // fragments land, so both are tested. The position
                                                      // is read again because the list may have scrolled.
                                                      // The callback is called in either case.
                                                      if (form && target)
                                                          form->PlayHeroSkinLevelUpCounterEffect(target->Position());
                                                      completedCallback();
                                                  });
}

// The effect lies on the form's own canvas, and plays when it is switched on.
void UIFormInfoAndUpgrade::PlayHeroSkinLevelUpCounterEffect(const Vector3& worldPosition) {
    if (!LevelUpEffect) return;
    // Switching the effect off first makes it start again even if it is still playing, and it is
    // moved while it is off.
    LevelUpEffect->SetActive(false);
    LevelUpEffect->GetTransform().SetPosition(worldPosition);
    LevelUpEffect->SetActive(true);
}

} // namespace orvanta
