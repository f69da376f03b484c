/*
 * Describes a statue and its buff for the player, and drives the statue's view. Describe joins the
 * statue's data with its buff texts, both for statues on the map and for the one that a tech lab
 * holds. The buff itself comes from the lab while the statue is being placed and from the world
 * afterwards. Lifting the statue stops its working effects, and putting it down starts them again.
 */
#include "battle/buildings/scenery/Statue.h"

#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormTechLabConstants.h"
#include "engine/base/ClassInfo.h"
#include "features/army/AllStatues.h"
#include "features/army/StatueItemData.h"
#include "localisation/L10N.h"
#include "views/base/BuilderMapView.h"
#include "visuals/bubbles/NameLevelBubble.h"
#include "visuals/buildings/StatueViewController.h"

namespace orvanta {

using namespace objects;

static const Registered<Statue> registered;

Statue::~Statue() = default;

// The buff

static std::string BuffText(int32_t buffCode, int32_t buffValue, std::string_view keyPrefix) {
    return FormatOrAsIs(GlobalConstants::FormTechLabConstants::BuffDescriptionCounterText,
                        L10N::GetLocalizedL10NInfoClassIdOrCode("", std::to_string(buffCode), keyPrefix), buffValue);
}

std::string Statue::GetBuffText(int32_t buffCode, int32_t buffValue) {
    return BuffText(buffCode, buffValue, GlobalConstants::ItemsNamesLocalizationPrefix);
}

std::string Statue::GetShortBuffText(int32_t buffCode, int32_t buffValue) {
    return BuffText(buffCode, buffValue, GlobalConstants::ItemsShotNamesLocalizationPrefix);
}

Ref<StatueItemData> Statue::Describe(int32_t statueCode, int32_t buffCode, int32_t buffValue) {
    Ref<StatueItemData> statue = AllStatues::GetStatueDataByCode(statueCode, nullptr);
    // An unknown statue code gives none. If the buff code has no item, the statue is returned
    // without the buff being filled in, so a caller has to check the text before it shows it.
    if (!statue || !ItemOf(buffCode)) return statue;
    statue->BuffText = GetBuffText(buffCode, buffValue);
    statue->ShortBuffText = GetShortBuffText(buffCode, buffValue);
    statue->BuffCode = buffCode;
    statue->BuffValue = buffValue;
    return statue;
}

Ref<StatueItemData> Statue::GetCurrentStatue() const {
    return Describe(Code(), GetBuffCode(), GetBuffValue());
}

// A statue that is only being placed has no entry in the world yet: the tech lab still holds it.
static TechLabBuilderMapObject* HolderOf(const Statue& statue) {
    // Null for a statue that is not a preview or when there is no base view; the buff getters then
    // read the statue's own entry.
    return statue.IsPreview() && BaseView() ? As<TechLabBuilderMapObject>(BaseView()->TechLab.get()) : nullptr;
}

int32_t Statue::GetBuffCode() const {
    const auto* lab = HolderOf(*this);
    return lab ? lab->GetBuffCode() : OwnOrOpponentValue("buff_type_code");
}

int32_t Statue::GetBuffValue() const {
    const auto* lab = HolderOf(*this);
    return lab ? lab->GetBuffValue() : OwnOrOpponentValue("buff_value");
}

// Gives the seconds left, or 0 when not boosted. The result may fall below 0 once the time has
// passed, so test for more than 0.
int32_t Statue::BoostTill() const {
    return OwnOrOpponentValue("boosted") < 1 ? 0 : At() - ServerTimeSec();
}

// The view

StatueViewController* Statue::TryInitViewController() {
    if (!m_viewController) m_viewController = ComponentOf<StatueViewController>(GameObject());
    return m_viewController.Get();
}

void Statue::SetWorking(bool isWorking) {
    if (StatueViewController* view = TryInitViewController()) view->SetIsWorking(isWorking);
}

void Statue::OnStateChanged() {
    BuilderMapObject::OnStateChanged();
    if (ObjState()) SetWorking(/*isWorking=*/true);
}

// The short buff text replaces the name, and the level is hidden with it. Without a statue or a
// text the base fills the bubble.
void Statue::UpdateNameLevel(NameLevelBubble* nameLevelBubbleScript) {
    if (!nameLevelBubbleScript) return;
    const Ref<StatueItemData> statue = GetCurrentStatue();
    if (statue && !statue->ShortBuffText.empty())
        nameLevelBubbleScript->UpdateNameLevel(statue->ShortBuffText, 0, /*showLevel=*/false);
    else
        BuilderMapObject::UpdateNameLevel(nameLevelBubbleScript);
}

void Statue::AfterInstantiate() {
    BuilderMapObject::AfterInstantiate();
    // Empties the handle so that the next use finds the view of the new game object, not that of
    // the earlier one.
    ResetViewController();
}

void Statue::OnLiftUpAsync(LiftUpType in_liftUpType) {
    BuilderMapObject::OnLiftUpAsync(in_liftUpType);
    SetWorking(/*isWorking=*/false);
}

void Statue::OnLiftDownAsync() {
    BuilderMapObject::OnLiftDownAsync();
    SetWorking(/*isWorking=*/true);
}

void Statue::OnBoostChanged() {
    BuilderMapObject::OnBoostChanged();
    if (StatueViewController* view = TryInitViewController()) view->SetBoostState(BoostTill() > 0);
}

void Statue::Clear() {
    // The boost is unregistered first, while the base has not yet cleared the object's state.
    UnregisterBoost(/*fade=*/false);
    BuilderMapObject::Clear();
}

} // namespace orvanta
