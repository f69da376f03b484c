/*
 * Carries out what follows when an object is selected, hovered over or highlighted. SetSelected()
 * stores the flag and then refreshes bubbles, effects, highlight, sound and transforms; those
 * steps take the flag from _selected, not from a parameter. The select sound is looked up in
 * tables by class id, with the object type as the fallback. Apart from this runs a fade for single
 * materials: StartHighlight() and RemoveHighlight() set the direction in _switchOn, and one job
 * moves the value towards it.
 */
#include "battle/objects/MapObject.h"

#include "battle/objects/ObjectHelpers.h"
#include "core/tasks/Job.h"
#include "engine/world/Collider.h"
#include "render/managers/HighlightOnSelectMgr.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

using namespace objects;

namespace {

// PlaySelectSound() tests this list before the other tables, so these classes stay silent even
// though their type has a default sound.
constexpr std::array ClassToIgnoreSelectSoundSet{ClassIds::RoboSantaStatue, ClassIds::Ship, ClassIds::BrokenShip};

// Searched from the top, and the first match wins over both the flag sound and the default by
// type. Several ids may share one sound, as the statues do with the obelisk sound.
constexpr std::pair<int32_t, std::string_view> ClassToSelectCustomSoundMap[]{
    {ClassIds::CommandCenter, "select_general_command_center"},
    {ClassIds::DroneBay, "select_general_dron_bay"},
    {ClassIds::MilitaryBase, "select_general_spaceport"},
    {ClassIds::UraniumCollector, "select_resource_uran_collector"},
    {ClassIds::UraniumReactor, "select_resource_uran_reactor"},
    {ClassIds::MineralStorage, "select_resource_mineral_storage"},
    {ClassIds::MineralExtractor, "select_resource_mineral_extractor"},
    {ClassIds::GoldOreStorage, "select_resource_ore_storage"},
    {ClassIds::GoldOreExtractor, "select_resource_ore_extractor"},
    {801000, "select_resource_ore_extractor"},
    {ClassIds::UraniumSpaceportStorage, "select_resource_uran_port"},
    {ClassIds::MineralSpaceportStorage, "select_resource_mineral_port"},
    {ClassIds::GoldOreSpaceportStorage, "select_resource_ore_port"},
    {ClassIds::Squad, "select_general_squad_base"},
    {ClassIds::Factory, "select_general_factory"},
    {ClassIds::UnitsLab, "select_general_units_lab"},
    {ClassIds::Aurora, "select_general_aurora_reactor"},
    {ClassIds::TechLab, "select_general_obelisk_tech_lab"},
    {ClassIds::Laboratory, "select_general_engineering_bay"},
    {ClassIds::EntityStatue, "select_general_obelisk"},
    {ClassIds::ImpulseStatue, "select_general_obelisk"},
    {ClassIds::SpiritStatue, "select_general_obelisk"},
    {ClassIds::ShadowStatue, "select_general_obelisk"},
    {ClassIds::AirDisruptor, "select_defence_air_disruptor"},
    {ClassIds::Barrier, "select_defence_barrier_antenna"},
    {ClassIds::Bouncer, "select_defence_bouncer"},
    {ClassIds::Cannon, "select_defence_cannon"},
    {ClassIds::SentryCannon, "select_defence_centry_cannon"},
    {ClassIds::DefDevastator, "select_defence_devastator"},
    {ClassIds::GatlingTower, "select_defence_gattling"},
    {ClassIds::Generator, "select_defence_generator_cannon"},
    {ClassIds::IonCannon, "select_defence_ion_cannon"},
    {ClassIds::LaserTower, "select_defence_lazzer"},
    {ClassIds::Scorcher, "select_defence_mega_cannon"},
    {ClassIds::MissileTurret, "select_defence_missle"},
    {ClassIds::PhaserCannon, "select_defence_phase_cannon"},
    {ClassIds::Prismatic, "select_defence_prismatic_ray"},
    {ClassIds::Artillery, "select_defence_siege_cannon"},
    {ClassIds::AtlasHero, "select_heroplace_atlas"},
    {ClassIds::PrometheusHero, "select_heroplace_atlas"},
    {ClassIds::RaynorHero, "select_heroplace_kratos"},
    {ClassIds::VodedHero, "select_heroplace_voded"}};

// Both ends of the range count: 95201 and 95235 are flags, 95236 is not, and 95299 stands apart.
bool IsFlag(int32_t classId) {
    return (classId >= 95201 && classId <= 95235) || classId == 95299;
}

} // namespace

// The flag has to be stored first because the later steps read it. An unchanged value is not
// filtered out, so selecting an object that is already selected plays its sound again.
void MapObject::SetSelected(bool value) {
    _selected = value;
    UpdateNameLevelBubble();
    if (value)
        HideUpgradeBubble();
    else
        ShowUpgradeBubble();
    CheckSpecialSelectedEffect();
    OnSelectedChanged();
    PlaySelectSound();
    UpdateSelectedTransforms();
}

// PlaceView() calls this too, to give a new view of a selected object its highlight without
// repeating the sound.
void MapObject::OnSelectedChanged() {
    EffectsControllerBaseHelper::OnSelectedChanged(EffectsController.Get(), this, _selected);
    if (_selected)
        HighlightOnSelectMgr::instance().StartHiglightSelectForObject(GameObject());
    else
        HighlightOnSelectMgr::instance().StopHiglightSelectForObject(GameObject());
    InvokeOnSelectedEvent();
}

void MapObject::CheckSpecialSelectedEffect() {
    if (_selected)
        ShowSpecialSelectedEffect();
    else
        HideSpecialSelectedEffect();
}

void MapObject::UpdateSelectedTransforms() {
    // A deleted object keeps these transforms off even after it is deselected.
    SetActive(DisabledOnSelectTransforms(), !_selected && !_deleted);
}

// Switches the transforms on whatever _selected and _deleted say; the next
// UpdateSelectedTransforms() works the state out again.
void MapObject::EnableSelectedTranforms() {
    SetActive(DisabledOnSelectTransforms(), true);
}

// Deselecting is silent. Otherwise the order is ignored classes, own sound, flag sound, then the
// default by type.
void MapObject::PlaySelectSound() const {
    if (!_selected || std::ranges::count(ClassToIgnoreSelectSoundSet, ClassId()) > 0) return;
    for (const auto& [classId, sound] : ClassToSelectCustomSoundMap) {
        if (classId == ClassId()) return PlaySelectSound(sound);
    }
    PlaySelectSound(IsFlag(ClassId()) ? "select_general_flag" : DefaultSelectedSound());
}

void MapObject::PlaySelectSound(std::string_view in_sound) {
    // An empty name means that no sound is played.
    if (!in_sound.empty()) MasterAudioHelper::Play2DSound("buildings", in_sound);
}

std::string_view MapObject::DefaultSelectedSound() const {
    switch (GetObjectType()) {
    case MapObjectType::Resource:
        return "select_resourse";
    case MapObjectType::Military:
        return "select_defense";
    case MapObjectType::Wall:
        return "select_defense_wall";
    case MapObjectType::Bomb:
        return "select_defense_trap";
    case MapObjectType::Obstacle:
        return "select_general_obstacle";
    case MapObjectType::Decor:
        return "tap_decor";
    case MapObjectType::Statue:
        return "tap_statue";
    case MapObjectType::Heroplace:
        return "select_heroplace";
    default:
        return "select_general_universal";
    }
}

// Switching on hands the manager a callback for the bubble, while switching off refreshes the
// bubble directly.
void MapObject::SetupHighlightUnderCursor(bool isOn) {
    _objectHighlightedUnderCursor = isOn;
    HighlightOnSelectMgr& highlights = HighlightOnSelectMgr::instance();
    if (isOn)
        return highlights.StartHiglightUnderCursorForObject(GameObject(), {this, &MapObject::UpdateNameLevelBubble});
    UpdateNameLevelBubble();
    // Hover and selection end through the same stop call, so a selected object must skip it or it
    // would lose its selection highlight when the cursor leaves.
    if (!_selected) highlights.StopHiglightSelectForObject(GameObject());
}

bool MapObject::HasCollider() const {
    return ComponentOf<ISelectableSceneObject>(GameObject()) && ComponentBelow<Collider>(GameObject());
}

bool MapObject::MapObjectIsSelectableGameObject() const {
    return ComponentBelow<ISelectableSceneObject>(GameObject()) != nullptr;
}

// The highlight of single materials

void MapObject::StartHighlight() {
    // With no materials _switchOn stays as it was, so Highlighted() does not report a highlight
    // that has nothing to show.
    if (_materialsToHighlight.empty()) return;
    _switchOn = true;
    // A running job is left alone: it reads _switchOn again at each step, so a fade turns round
    // from its present value.
    if (!JobHelper::is_running(_higlightJob)) _higlightJob = Job::make(Higlight());
}

void MapObject::RemoveHighlight() {
    _switchOn = false;
    if (!JobHelper::is_running(_higlightJob)) _higlightJob = Job::make(Higlight());
}

// Four units per second make a full fade last 0.25 s. With steps of 0.1 s the value goes 0, 0.4,
// 0.8, 1: MoveTowards() stops exactly at the target, so the comparison with 1 or 0 can end the
// loop. Emptying the material list ends it as well.
Routine MapObject::Higlight() {
    constexpr float levelPerSecond = 4;
    while (!_materialsToHighlight.empty() && m_currentHighlightValue != (_switchOn ? 1 : 0)) {
        m_currentHighlightValue =
            Maths::MoveTowards(m_currentHighlightValue, _switchOn ? 1 : 0, levelPerSecond * Time::Delta());
        co_yield Step();
    }
}

// Stays true during the fade-out, until the job has ended.
bool MapObject::Highlighted() const {
    return _switchOn || JobHelper::is_running(_higlightJob);
}

// Stops the fade where it is; _switchOn and the current value are kept.
void MapObject::ResetHighlight() {
    JobHelper::kill_job(std::exchange(_higlightJob, nullptr));
}

} // namespace orvanta
