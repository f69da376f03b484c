/*
 * Plays two lines once a zerg cell with a reborn value above zero is found, and then stores that
 * the tour is finished. A forced start skips both the stored progress and the search, and stores
 * nothing at its end.
 */
#include "tools/zerg/ZergDeathTutorial.h"

#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "model/world/LibModel.h"
#include "platform/device/DialogsHelper.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

static constexpr GuideProgress Progress("zergdeath_tutorial");

void ZergDeathTutorial::Start(bool force) {
    // A second call during the talk would otherwise play it again.
    if (_state == GuideState::Started) return;
    _force = force;
    _state = force ? GuideState::NotStarted : Progress.Tour();
    if (_state == GuideState::Finished || !(force || CheckZergDeath())) return;
    _state = GuideState::Started;

    std::vector<Ref<DialogData>> lines;
    for (const char* key : {"zergdeath_tutor_dialog1", "zergdeath_tutor_dialog2"}) {
        lines.push_back(GuideLines::Line(AvatarType::Engineer, key));
        lines.back()->HideOnAnyTouchEvenIfNoBlockRaycast = true;
    }
    // Only the end of the last line completes the tour, and the handler is tied to the tool that
    // plays the talk.
    lines.back()->OnDialogCompletedEvent = Owned(&_tool, [this](DialogData&) { Complete(); });
    GuideLines::Play(_tool, std::move(lines), /*staysAfterwards=*/false);
}

bool ZergDeathTutorial::CheckZergDeath() {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    const Ref<Dictionary> cells = model.GetPartWorld("ruzoz_cells");
    // No section of cells counts as no death; otherwise one matching cell is enough.
    return cells && std::ranges::any_of(*cells, [&](const auto& cell) {
               return model.Get(WorldSections::ZergCells, cell.first, "reborn") > 0;
           });
}

void ZergDeathTutorial::Complete() {
    _state = GuideState::Finished;
    if (!_force) Progress.SaveTour(_state);
}

} // namespace orvanta
