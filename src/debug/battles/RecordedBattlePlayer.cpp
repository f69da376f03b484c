/*
 * Loads a recorded battle into the battle view and waits until it ends or its view goes away. Play
 * turns StoredBattle's quiet mode on for that time and off again after it, and OnRemoved turns it
 * off when the component goes before Play is through.
 */
#include "debug/battles/RecordedBattlePlayer.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "assets/prewarm/StoredBattle.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"
#include "sync/records/SyncData.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

static const Registered<RecordedBattlePlayer> registered;

RecordedBattlePlayer::~RecordedBattlePlayer() = default;

void RecordedBattlePlayer::OnRemoved() {
    StoredBattle::SetQuiet(false);
}

Value RecordedBattlePlayer::ReadText(std::string_view path) {
    const TextAsset* text = Resources::Load<TextAsset>(path);
    Value tree;
    return text && Json::TryRead(text->Text(), tree) ? tree : Value();
}

Task<> RecordedBattlePlayer::WaitForHome(CancellationToken token) {
    co_await Frame::Until([] { return Holder::AppViews->CityMapView() != nullptr; }, token);
}

Task<bool> RecordedBattlePlayer::Play(Ref<SyncData> response, CancellationToken token) {
    StoredBattle::SetQuiet(true);
    _battleMapView = co_await Holder::App->LoadViewForSimulateBattle(std::move(response), token);
    if (_battleMapView) Holder::AppGlobalState->SetSpeed(_battleSpeed);
    // An empty handle ends the wait too, whether loading gave no view or the view has gone since.
    // The handle is tested again a frame later, and Play returns false if it is empty.
    co_await Frame::Until([this] { return !_battleMapView || _battleMapView->BattleEnded(); }, token);
    co_await Frame::Next(token);
    StoredBattle::SetQuiet(false);
    co_return static_cast<bool>(_battleMapView);
}

} // namespace orvanta
