// A card shows what a skin would do: the skin is put on, the rows are filled, and the skin is taken off again.

#include "tools/upgrade/UpgradeBuildingTool.h"
#include "battle/heroes/Hero.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/log/zoLog.h"
#include "features/skins/CardItem.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/commands/InventoryActions.h"
#include "tools/chain/ToolForms.h"
#include "ui/army/ShipInfoWidget.h"
#include "ui/skins/UIHeroFragmentsDisplayWidget.h"
#include "ui/text/ZoText.h"
#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace cards;
using Helper = InfoUpgradeSetupHelper;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;
using Tool = UpgradeBuildingTool;

namespace {

// While it lives, a hero or the ship wears a skin in the dry copy of the world. Class 0 stands for no skin. However
// the scope is left, the real world is back afterwards: with dry mode left on, every later command would be lost.
class TriedSkin {
public:
    // The order of the members matters. The real class and code are stored before _dryMode
    // switches the model, so what the body writes goes to the dry copy only.
    TriedSkin(MapView& view, MapObject& wearer, int32_t skinClass, int32_t skinCode)
        : _view(view)
        , _wearer(wearer)
        , _model(*StaticDependenciesHolder::LibModel)
        , _realClass(wearer.SkinClass)
        , _realCode(wearer.SkinCode)
        , _dryMode(_model) {
        if (skinClass != 0) PretendOwned(skinClass, skinCode);
        if (dynamic_cast<Hero*>(&wearer)) {
            // A hero's skin is overridden in the view alone. A ship's is also written to the dry
            // model, in both directions: the ship's record names the skin, and the record of the
            // skin's card names the ship.
            _view.SetHeroSkinOverride(wearer.ObjectId(), skinCode);
        } else {
            _model.Set(WorldSections::Map, std::to_string(wearer.ObjectId()), "skin", skinClass);
            if (skinClass != 0)
                _model.Set(WorldSections::Cards, std::to_string(skinClass), "map_id", wearer.ObjectId());
            _view.SetShipSkinOverride(wearer.ObjectId(), skinCode);
        }
        _view.ResetAfterSkinChanged();
        // No skin-changed event is raised, here or when the real skin comes back, since the change
        // lasts only as long as this scope.
        wearer.SetSkinCode(skinClass, skinCode, /*raiseSkinChanged=*/false);
    }
    TriedSkin(const TriedSkin&) = delete;

    ~TriedSkin() {
        // Dry mode ends first, so that the view is reset and the wearer gets the real skin back
        // against the real model.
        _dryMode.End();
        _view.ClearCardsOverride();
        _view.ResetAfterSkinChanged();
        _wearer.SetSkinCode(_realClass, _realCode, /*raiseSkinChanged=*/false);
    }

private:
    // A member of its own, so that dry mode ends even if the constructor of TriedSkin throws. The
    // destructor of TriedSkin would not run then, but those of its finished members do.
    struct DryMode {
        explicit DryMode(LibModel& model) : Model(model) { Model.DryMode = true; }
        ~DryMode() { End(); }
        // Normally runs twice, from ~TriedSkin and from its own destructor, and the flag keeps the
        // second run from committing again. The flag belongs to the shared model, so two scopes
        // must not overlap: the end of the inner one would switch off dry mode for the outer one.
        void End() {
            if (Model.DryMode) Model.DryCommit(/*clear=*/true);
            Model.DryMode = false;
        }
        LibModel& Model;
    };

    void PretendOwned(int32_t skinClass, int32_t skinCode) {
        const std::string card = std::to_string(skinClass);
        _model.Set(WorldSections::Cards, card, "code", skinCode);
        // An activated skin needs no more than its code. For others the fragment slots are filled
        // as well, counted from 1, so a skin of three fragments gets "1", "2" and "3" set to 1.
        if (SkinsHelper::SkinFirstLevelActivated(skinClass)) return;
        for (size_t slot = 1; slot <= SkinsHelper::GetCardFragments(skinClass).size(); ++slot)
            _model.Set(WorldSections::Cards, card, std::to_string(slot), 1);
    }

    MapView& _view;
    MapObject& _wearer;
    LibModel& _model;
    int32_t _realClass, _realCode;
    DryMode _dryMode;
};

int32_t CodeOfSkin(int32_t skinClass) {
    // A skin without a level of its own yields the code of its first level, so it can be tried on
    // before it is activated.
    return SkinsHelper::GetSkinCode(skinClass, /*returnFirstLevelIfZero=*/true, /*checkVisit=*/true);
}

Ref<HeroFragmentsData> SkinIn(const UIEventArgs& args) {
    HeroFragmentsData* data = nullptr;
    // The pointer stays null when the arguments carry no skin, and the handlers test for that.
    UIEventArgsWithObj::GetParamT(args, data);
    return data;
}

// A field that only a skin has is compared with the one whose place it takes.
void CheckHeroLinkedFieldsInfo(const Info::Fields& noSkin, const Info::Fields& withSkin) {
    for (const Ref<FieldInfoData>& field : withSkin) {
        const auto base = std::ranges::find_if(
            noSkin, [&](const auto& other) { return other->type == field->HeroNoSkinLinkedBaseType; });
        // A field without a partner among those of the bare wearer keeps the counters it has.
        if (base != noSkin.end()) field->RememberedCountersValues = (*base)->RememberedCountersValues;
    }
}

void CheckHeroLinkedLineScales(const Info::Lines& noSkin, const Info::Lines& withSkin) {
    for (const Ref<LineScaleInfoData>& line : withSkin) {
        const auto base = std::ranges::find_if(
            noSkin, [&](const auto& other) { return other->UniqType == line->HeroNoSkinLinkedBaseType; });
        // Here a partner without remembered counters is passed over too, so the line's own values
        // are not wiped.
        if (base != noSkin.end() && (*base)->RememberedCountersValues)
            line->RememberedCountersValues = (*base)->RememberedCountersValues;
    }
}

} // namespace

// ---- The values without a skin. Those of each skin are compared with them.

void UpgradeBuildingTool::ResetupFieldsAndScaleInfoWidgetsAndRememberCounterValues(Form& form) {
    // The flag is on for this one redraw only. Later redraws, with a skin on, then compare with
    // these values and do not replace them.
    form.AllowToRememberCounterValues = true;
    form.ReSetupFieldsAndScaleInfoWidgets();
    form.AllowToRememberCounterValues = false;
    _lineScalesItemsNoSkin = form.Setup->GetLineScaleInfoDataList(form.SelectedObject());
    _fieldsInfoItemsNoSkin = form.Setup->GetFieldInfoDataList(form.SelectedObject());
}

void UpgradeBuildingTool::ResetSkinDryModeAndRememberCounterValues(Form& form, MapObject& wearer) {
    // The exchange sets the mark and tells whether it was set before, so the values are taken once
    // in the life of the tool.
    if (std::exchange(_counterRemembered, true)) return;
    // This trial ends when the method returns, which leaves the caller free to begin its own.
    const TriedSkin bare(*View(), wearer, 0, 0);
    ResetupFieldsAndScaleInfoWidgetsAndRememberCounterValues(form);
}

void UpgradeBuildingTool::ResetHeroSkinDryModeAndRememberCounterValues(Form& form, MapObject& wearer) {
    // ShowWornSkin writes the rarity of a skin into the setup. It is cleared before the first
    // comparison values are taken, because they belong to no skin.
    if (!_counterRemembered) form.Setup->Rarity.clear();
    ResetSkinDryModeAndRememberCounterValues(form, wearer);
}

// ---- Trying a skin on

void UpgradeBuildingTool::RefreshTitleText(Form& form, int32_t skinClass) {
    form.RefreshTitleText(skinClass > 0 ? L10N::GetCardName(skinClass) : "");
}

void UpgradeBuildingTool::SetupAndRefreshHeroSkin(int32_t cardId, bool skinUpgrade, bool refreshTitleAndDisplay,
                                                  bool sendActions) {
    Form* form = Card();
    if (!form || !form->Setup || !form->GetSkinnedObjectId()) return;
    MapObject& wearer = form->Setup->ShipMode ? *form->SelectedObject() : *form->GetHeroObject();
    // The values without a skin must exist before one is tried on, as ShowWornSkin links the rows
    // to them.
    ResetHeroSkinDryModeAndRememberCounterValues(*form, wearer);
    // The list has an entry for no skin with an id of its own. The trial needs class 0 for it,
    // while the display still gets the id of the entry.
    const int32_t skinClass = form->IsItNoSkinItem(cardId) ? 0 : cardId;
    if (refreshTitleAndDisplay) {
        RefreshTitleText(*form, skinClass);
        form->SetupSkinsFragmentsDisplay(cardId, _options.IsOurProfile);
    }
    // Waiting commands go out before the trial puts the model into dry mode. Sending them can end
    // the tool, hence the check that follows.
    if (sendActions) View()->SendActions(/*notifyNow=*/true);
    if (IsDestroying()) return;

    int32_t skinCode = CodeOfSkin(skinClass);
    // Without a next level the code stays the same. If code 120 names 121 as UpgradeTo, 121 is
    // tried on; if it names none, 120 is.
    if (skinUpgrade) skinCode = Number(Configs().GetConfigCardByCode(skinCode), "UpgradeTo", skinCode);
    Helper::RememberObjectIdSkinClass(wearer.ObjectId(), skinCode);
    const TriedSkin tried(*View(), wearer, skinClass, skinCode);
    ShowWornSkin(*form, skinCode);
}

void UpgradeBuildingTool::SetHeroSkinPerkCodeAndPopupInfoValues(const Hero& hero) {
    _heroSkinPerkCode = hero.PerkCode();
    _heroSkinPopupInfo = hero.GetProperty("hero_perk_popup");
}

void UpgradeBuildingTool::RememberViewingHeroSkinPerkCode(const Form& form) {
    // Called while the skin is tried on, so the hero answers with the perk of the skin being
    // viewed and not of the one really worn. OpenHeroPerk uses the stored values after the trial
    // is over.
    if (const Hero* hero = form.GetHeroObject()) SetHeroSkinPerkCodeAndPopupInfoValues(*hero);
}

std::string UpgradeBuildingTool::GetRarity(int32_t cardCode) {
    return L10N::GetLocalizedEnumTypeValueRarityType(SkinsHelper::GetCardRarityByCardCode(cardCode), CardType::hero);
}

// One skin heals, and tells how much.
void UpgradeBuildingTool::SetAnubisHealParamsStr(int32_t currentSkinCode, Form& form) {
    constexpr int32_t AnubisHeroSkinClassId = 12;
    const bool heals = Number(Configs().GetConfigCardByCode(currentSkinCode), "class_id") == AnubisHeroSkinClassId;
    // Emptied for every other skin, or the values of the healing skin would still stand in the
    // bubble after the player moves on.
    form.HeroSkinAvailabilityParamsStr =
        heals ? Helper::GetHeroSkinSpecialParamsStr(currentSkinCode, "heal_attack", Texts::HeroSkinHealAttackText,
                                                    Texts::NextLevelParam, /*absValues=*/true)
              : "";
}

void UpgradeBuildingTool::ShowWornSkin(Form& form, int32_t skinCode) {
    RememberViewingHeroSkinPerkCode(form);
    form.GrayScaleUnderFieldsInfoButton = GetGrayScaleUnderFieldsInfoButton();
    Info& card = *form.Setup;
    if (ConfigConstants::modules_available == 1) card.Rarity = GetRarity(skinCode);
    // The counters are linked into the rows of the skin before the redraw below, which needs them
    // to show what the skin changes.
    CheckHeroLinkedLineScales(_lineScalesItemsNoSkin, card.GetLineScaleInfoDataList(form.SelectedObject()));
    CheckHeroLinkedFieldsInfo(_fieldsInfoItemsNoSkin, card.GetFieldInfoDataList(form.SelectedObject()));
    form.ReSetupFieldsAndScaleInfoWidgets();
    SetAnubisHealParamsStr(skinCode, form);
}

void UpgradeBuildingTool::SetupAndRefreshInfoForObjectSkin(Form& form, int32_t shipId, int32_t skinClass) {
    MapObject* ship = View()->FindObjectById(shipId);
    const int32_t skinCode = CodeOfSkin(skinClass);
    // The ship and the skin's configuration are both checked before a trial begins, so a wrong id
    // leaves the card with the values it has.
    if (!ship || !Configs().GetConfigCardByCode(skinCode))
        return zoLog::Error(this, "GetOverridenByActiveShipSkinConfigsForPerk -> false");
    ResetSkinDryModeAndRememberCounterValues(form, *ship);
    const TriedSkin tried(*View(), *ship, skinClass, skinCode);
    form.ReSetupFieldsAndScaleInfoWidgets();
}

void UpgradeBuildingTool::ControlPerkParametersByShipSkin(Form& form) {
    // The ship comes from the options, since the card itself is about a perk. A ship without a
    // skin needs no second pass.
    const int32_t ship = _options.SkinnedObjectId,
                  skinClass = SkinsHelper::GetSkinForObj(std::to_string(ship), /*checkVisit=*/true);
    if (skinClass != 0) SetupAndRefreshInfoForObjectSkin(form, ship, skinClass);
}

// The card of the perk shows the hero in the skin that is looked at, and in orange what that changes.
void UpgradeBuildingTool::InitHeroPerkCard(Tool& nested, Form& nestedForm) {
    const Form* form = Card();
    Hero* hero = form ? form->GetHeroObject() : nullptr;
    if (!hero) return;
    const Ref<HeroFragmentsData> skin = form->FragmentsDisplay->Data();
    {
        // The first pass fills the nested card for the hero without a skin and remembers the
        // values for comparison. The block ends this trial before the next one starts.
        const TriedSkin bare(*View(), *hero, 0, 0);
        nestedForm.AllowToRememberCounterValues = true;
        // With a skin to show, the renderer is left for the end of the method, where the skin's
        // class is known to it.
        nested.InitInfoAndUpgradeForm(nestedForm, /*setupRenderer=*/!skin);
        nestedForm.AllowToRememberCounterValues = false;
    }
    if (!skin || !nestedForm.Setup) return;

    const int32_t skinClass = skin->CardClassId;
    const TriedSkin tried(*View(), *hero, skinClass, CodeOfSkin(skinClass));
    if (skinClass > 0) {
        const std::string own =
            form->Setup->GetCustomSkinDescription(form->SelectedObject(), form->CurrentObjectData.get());
        nestedForm.DescriptionUnderBordersTextSprite->SetText(own.empty() ? SkinsHelper::GetCardDescription(skinClass)
                                                                          : own);
    }
    RefreshTitleText(nestedForm, skinClass);
    // Some cards do not mark changes. Their remembered values are dropped before the redraw, so
    // nothing is left to compare with.
    if (nestedForm.Setup->DontShowPropertiesChangesByVisualStyle) nestedForm.ClearRememberedCountersValues();
    nestedForm.ReSetupFieldsAndScaleInfoWidgets();
    nestedForm.Setup->FillPathForModelDelegate(nestedForm.SelectedObject(), *nestedForm.Setup);
    nestedForm.SetupRenderer(/*ignoreHeroSkinSetup=*/false, skinClass, {}).Forget();
}

// ---- The list of skins

void UpgradeBuildingTool::HeroSkinItemWidgetClickedEventHandler(const UIEventArgs& args) {
    int32_t classId = 0;
    if (ChildTool() || !UIEventArgsWithObj::GetParamInt(args, classId)) return;
    Form& form = *Card();
    // Stored because ApplyHeroSkinButtonClickedEventHandler redraws the selected skin after its
    // command.
    form.SelectedSkinClassId = classId;
    SetupAndRefreshHeroSkin(classId, /*skinUpgrade=*/false, /*refreshTitleAndDisplay=*/true, /*sendActions=*/true);
    if (!IsDestroying() && form.Setup && form.Setup->ShipMode)
        form.ShipInfo->ShowSkinMainPerkIndicator(SkinsHelper::GetPerkClassIdForSkin(classId));
}

// While the description is open, the card shows the skin's next level.
void UpgradeBuildingTool::HeroSkinInfoButtonClickedEventHandler(const UIEventArgs& args) {
    const Ref<HeroFragmentsData> skin = SkinIn(args);
    UIHeroFragmentsDisplayWidget& display = *Card()->FragmentsDisplay;
    // Read before the switch, because it decides the level too: opening the description shows the
    // next level, and closing it returns to the current one.
    const bool wasShown = display.HeroSkinInfoGroupIsShown();
    if (wasShown)
        display.Hide(/*instantly=*/false);
    else
        display.Show();
    // For a skin that is not activated yet only the description opens or closes, and the values
    // stay.
    if (skin && SkinsHelper::SkinFirstLevelActivated(skin->CardClassId))
        SetupAndRefreshHeroSkin(skin->CardClassId, /*skinUpgrade=*/!wasShown, /*refreshTitleAndDisplay=*/false,
                                /*sendActions=*/true);
}

bool UpgradeBuildingTool::CheckFragmentsCountToUpgrade(const HeroFragmentsData* data) {
    if (!data || data->Fragments.empty()) return false;
    // Only a shortage of fragments is told to the player. A missing skin or one without fragments
    // is refused without a message.
    if (!data->CanUpgrade()) ShowMessage(Texts::NotEnoughFragments);
    return data->CanUpgrade();
}

void UpgradeBuildingTool::UpgradeHeroSkinClickedEventHandler(const UIEventArgs& args) {
    const Ref<HeroFragmentsData> skin = SkinIn(args);
    if (ChildTool() || !CheckFragmentsCountToUpgrade(skin.get())) return;
    const int32_t classId = skin->CardClassId;
    if (!SkinsHelper::SkinFirstLevelActivated(classId)) {
        // The first level has a command of its own and is settled at once. Later levels go through
        // checks and prompts, so their follow-up has to wait in a callback.
        if (ExecuteAction(New<FirstSkinActivationAction>(classId), /*showMessage=*/true)) AfterSkinUpgraded(classId);
        return;
    }
    // The card may be closed before the upgrade is confirmed. The handle is empty then, and only
    // the sound is played.
    const auto done = [tool = Handle<Tool>(this), classId](const Value&) {
        if (tool) tool->AfterSkinUpgraded(classId);
        MasterAudioHelper::Play2DSound("gui.card_upgrade");
    };
    ExecuteActionWithChecksAndPrompts(New<UpgradeCardAction>(classId), {.Done = done});
}

void UpgradeBuildingTool::AfterSkinUpgraded(int32_t classId) {
    View()->SendActions(/*notifyNow=*/true);
    SetupAndRefreshHeroSkin(classId, /*skinUpgrade=*/false, /*refreshTitleAndDisplay=*/true, /*sendActions=*/false);
    // The form is fetched again, since sending the commands may have closed the card. The list of
    // skins is refreshed through the callback given to the animation.
    if (Form* form = Card()) form->StartCardFragmentsAnimation({form, &Form::RefreshHeroSkinsScroll}, classId);
}

static Ref<ActionBase> CommandFor(const HeroFragmentsData& skin) {
    // The state of the skin decides between taking off and putting on, and Ship decides whose
    // command is used. For a ship, HeroId carries the id of the ship.
    const bool takesOff = skin.SkinState == SkinsHelper::SkinState::CanReset;
    if (takesOff && skin.Ship) return New<ResetObjSkin>(skin.HeroId);
    if (takesOff) return New<ResetHeroSkin>(skin.HeroId);
    if (skin.Ship) return New<SetObjSkin>(skin.HeroId, skin.CardClassId);
    return New<SetHeroSkin>(skin.HeroId, skin.CardClassId);
}

void UpgradeBuildingTool::ApplyHeroSkinButtonClickedEventHandler(const UIEventArgs& args) {
    const Ref<HeroFragmentsData> skin = SkinIn(args);
    // The command runs only after both tests have passed. If it is refused, nothing is sent and
    // the card stays as it is.
    if (!skin || skin->SkinState == SkinsHelper::SkinState::NotAvailable || !CommandFor(*skin)->ExecuteAction()) return;
    View()->SendActions(/*notifyNow=*/true);
    Form* form = Card();
    if (!form) return;
    form->SetActiveSkin(skin->CardClassId);
    SetupAndRefreshHeroSkin(form->SelectedSkinClassId, /*skinUpgrade=*/false, /*refreshTitleAndDisplay=*/true,
                            /*sendActions=*/false);
}

} // namespace orvanta
