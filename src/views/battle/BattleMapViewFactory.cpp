/*
 * Turns a mission code into a battle view: a code from 1 up gets an instance of the PvE template
 * that is told the code, a lower one gets the plain template, and a template that fails to load
 * gives null.
 */
#include "views/battle/BattleMapViewFactory.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/scene/Resources.h"
#include "model/world/LibModel.h"
#include "views/battle/PveBattleView.h"

namespace orvanta {

namespace {

template <class View> Ref<View> FromTemplate(std::string_view path) {
    const View* source = Resources::Load<View>(path);
    return source ? SceneObject::Instantiate(*source) : nullptr;
}

} // namespace

Ref<BattleMapView> BattleMapViewFactory::Create() {
    const int32_t missionCode = GetMissionCode();
    if (missionCode < 1) return FromTemplate<BattleMapView>("BattleMapView");
    Ref<PveBattleView> view = FromTemplate<PveBattleView>("PveBattleView");
    if (view) view->SetMissionCode(missionCode);
    return view;
}

int32_t BattleMapViewFactory::GetMissionCode() const {
    const Dictionary* missions = TestCampaignDefence ? _configQueryHelpers.GetConfigCampaignMissions() : nullptr;
    if (!missions) return _libModel.MissionCode;
    // The first defence entry in the dictionary's order wins; if it has no code, the 0 returned
    // makes Create choose the plain view.
    for (const auto& [key, mission] : *missions) {
        if (DictionaryUtils::GetStringOrEmpty(mission.AsDictionary(), "mission_type") == "defence")
            return DictionaryUtils::GetIntOrDefault(mission.AsDictionary(), "code", 0);
    }
    return _libModel.MissionCode;
}

static const RegisteredService<BattleMapViewFactory> service;

} // namespace orvanta
